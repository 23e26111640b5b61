import { createList, deviceFields, type GoodsRecord, type ListPageState, type PageModule, type Value } from '@/core'
import type { Plain } from '@/engine/page'

interface Settings {
  /** The kind of the cards, as in `kinds`. */
  liststyle?: string
  banner?: string
  goodsdata?: { parameter?: Plain[] }
}

interface Tab {
  /** The server's id for a part of the topic's goods. An empty text means all of them. */
  material_id: Value
  name: string
}

export interface Topic extends Pick<Settings, 'banner'> {
  kind: string
  tabs: { name: string; goods: ListPageState<GoodsRecord> }[]
}

const allGoods: Tab = { material_id: '', name: '全部' }

/**
 * Reads a topic from the operator's page design. Each tab has its own list, which isn't loaded until the tab is shown.
 */
export function topicOf({ private: settings, dataset }: PageModule): Topic {
  const { liststyle: kind = 'couponlive', banner, goodsdata } = settings as Settings
  const source = goodsdata?.parameter?.[0]
  const tabs = dataset?.length > 1 ? (dataset as Tab[]) : [allGoods]

  const addDevice = (fields: Plain) => {
    for (const { goods } of topic.tabs)
      if (goods.page) void goods.restart(fields)
      else Object.assign(goods.parameter, fields)
  }
  const device = deviceFields(source, addDevice)

  const listOf = ({ material_id }: Tab) =>
    createList<GoodsRecord>({
      isCatalogue: true,
      url: 'goods_data/index',
      parameter: { ...source, ...device, ...(material_id !== '' && { material_id }) },
      pageSize: 10,
      start: 'call',
    })

  const topic: Topic = { kind, banner, tabs: tabs.map((tab) => ({ name: tab.name, goods: listOf(tab) })) }
  return topic
}
