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

/** Where the goods of a module come from: its design names several sources and picks one. */
export interface GoodsSettings {
  goodsdata?: { parameter?: Plain[] }
  dataList?: Value
}

/** The fields with which the goods of a module are asked for. */
export function goodsSource({ goodsdata, dataList }: GoodsSettings): Plain | undefined {
  const source = goodsdata?.parameter?.[Number(dataList ?? 0)]
  return source && { ...source, pageSize: source.pageSize || '10' }
}

const folder = 'modules'

/** By the user, too: what goods bring them is theirs alone. */
const keyOf = (source: Plain) => pelDoencodeParameterVux({ uid: uid(), ...source })

/**
 * What the source of a module gives, asked for once the page is drawn. Until then it shows what came the last time, and so
 * nothing below it moves.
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
    if (!reply?.data) return
    data.value = reply.data
    pelDowriteFileVux(reply.data, key, folder)
  }

  const tellOutcome = patiently(load)
  onMounted(load)
  whenOld(load, userNews)
  return { data, load }
}

/** The goods of a module: nothing until they are there, or when there are none. */
export function useGoods<Goods = GoodsRecord>(module: Module<GoodsSettings>) {
  const { data } = useSource<Goods[]>(module)
  return computed(() => (Array.isArray(data.value) && data.value.length ? data.value : undefined))
}

interface Tap {
  /** Goods of a flash sale open only once that has begun. */
  startsLater?: boolean
  /** The place of the goods among those of the module, for sources that are watched one after the other. */
  position?: number
  list?: GoodsRecord[]
}

const watched = ['douHuo', 'video']

/** A tap on goods of a module. */
export function toDetails(
  goods: GoodsRecord & { start_time?: Value },
  settings: GoodsSettings,
  { startsLater, position, list }: Tap = {},
) {
  if (startsLater && Number(goods.start_time) > serverSeconds()) return H.toast('暂未开始')
  const { specialtype, apitype } = goodsSource(settings) ?? {}
  if (list && watched.includes(specialtype)) {
    const pageParam = { index: position, list, type: specialtype }
    return pelDorouteVux({ url: 'special/dou-detail', openType: 'win', pageParam })
  }
  pelDogoodsdetailsVux(apitype, goods, goods.goods_id)
}
