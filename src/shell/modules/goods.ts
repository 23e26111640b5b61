import { computed, onMounted, shallowRef } from 'vue'
import {
  latest,
  patiently,
  pelDoajaxRequestVux,
  pelDoencodeParameterVux,
  pelDogoodsdetailsVux,
  pelDoreadFileVux,
  pelDorouteVux,
  pelDowriteFileVux,
  serverSeconds,
  uid,
  userNews,
  whenOld,
  type GoodsRecord,
  type Value,
} from '@/core'
import { H, type Plain } from '@/engine/page'
import type { Module } from './module'

/** The source of a module's goods. The design has a list of sources, and `dataList` is the index of the chosen one. */
export interface GoodsSettings {
  goodsdata?: { parameter?: Plain[] }
  dataList?: Value
}

/** The fields for loading a module's goods. */
export function goodsSource({ goodsdata, dataList }: GoodsSettings): Plain | undefined {
  const source = goodsdata?.parameter?.[Number(dataList ?? 0)]
  return source && { ...source, pageSize: source.pageSize || '10' }
}

const folder = 'modules'

/** The key of the stored reply. It contains the user, as the earnings are different for each. */
const keyOf = (source: Plain) => pelDoencodeParameterVux({ uid: uid(), ...source })

/**
 * The data of a module's source. It is loaded after the page was drawn. Until then the page shows the stored reply of
 * the previous visit, so that the modules below don't move.
 */
export function useSource<Data>(module: Module<GoodsSettings>) {
  const source = goodsSource(module.private)
  const data = shallowRef(source && pelDoreadFileVux<Data>(folder, keyOf(source)))
  const ask = latest((source: Plain) => pelDoajaxRequestVux<Data>('goods_data/index', 'GET', source))

  async function load() {
    if (!source) return
    const key = keyOf(source)
    const reply = await ask(source)
    tellOutcome(reply !== undefined)
    if (!reply) return false
    if (!reply.data) return
    data.value = reply.data
    pelDowriteFileVux(reply.data, key, folder)
  }

  const tellOutcome = patiently(load)
  onMounted(load)
  whenOld(load, userNews)
  return { data, load }
}

/** The goods of a module. `undefined` until they are loaded, and if there are none. */
export function useGoods<Goods = GoodsRecord>(module: Module<GoodsSettings>) {
  const { data } = useSource<Goods[]>(module)
  return computed(() => (Array.isArray(data.value) && data.value.length ? data.value : undefined))
}

interface Tap {
  /** The goods belong to a flash sale, and can only be opened after it has begun. */
  startsLater?: boolean
  /** The index of the goods in `list`, for sources whose goods are shown as videos, one after the other. */
  position?: number
  list?: GoodsRecord[]
}

const videoSources = ['douHuo', 'video']

/** Opens goods of a module. */
export function toDetails(
  goods: GoodsRecord & { start_time?: Value },
  settings: GoodsSettings,
  { startsLater, position, list }: Tap = {},
) {
  if (startsLater && Number(goods.start_time) > serverSeconds()) return H.toast('暂未开始')
  const { specialtype, apitype } = goodsSource(settings) ?? {}
  if (list && videoSources.includes(specialtype)) {
    const pageParam = { index: position, list, type: specialtype }
    return pelDorouteVux({ url: 'special/dou-detail', openType: 'win', pageParam })
  }
  pelDogoodsdetailsVux(apitype, goods, goods.goods_id)
}
