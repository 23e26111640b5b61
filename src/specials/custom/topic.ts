import { createList, deviceFields, type GoodsRecord, type ListPageState, type PageModule, type Value } from '@/core'
import type { Plain } from '@/engine/page'

interface Settings {
  /** The kind of its cards. */
  liststyle?: string
  banner?: string
  goodsdata?: { parameter?: Plain[] }
}

interface Tab {
  /** Narrows the goods of the topic; the empty text leaves them as they are. */
  material_id: Value
  name: string
}

export interface Topic extends Pick<Settings, 'banner'> {
  kind: string
  tabs: { name: string; goods: ListPageState<GoodsRecord> }[]
}

const everything: Tab = { material_id: '', name: '全部' }

/** A topic as the operator laid it out in a page design. Each tab has a list of its own, which waits to be started. */
export function topicOf({ private: settings, dataset }: PageModule): Topic {
  const { liststyle: kind = 'couponlive', banner, goodsdata } = settings as Settings
  const source = goodsdata?.parameter?.[0]
  const tabs = dataset?.length > 1 ? (dataset as Tab[]) : [everything]

  const addDevice = (fields: Plain) => {
    for (const { goods } of topic.tabs)
      if (goods.page) void goods.restart(fields)
      else Object.assign(goods.parameter, fields)
  }
  const device = deviceFields(source, addDevice)

  const listOf = ({ material_id }: Tab) =>
    createList<GoodsRecord>({
      url: 'goods_data/index',
      parameter: { ...source, ...device, ...(material_id !== '' && { material_id }) },
      pageSize: 10,
      start: 'call',
    })

  const topic: Topic = { kind, banner, tabs: tabs.map((tab) => ({ name: tab.name, goods: listOf(tab) })) }
  return topic
}
