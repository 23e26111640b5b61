import { reactive } from 'vue'
import { pelDodivCacheVux, type ReviewSwitches, type RouteRecord, type Value } from '@/core'
import type { BarDesign, Corner } from '@/kit'

export interface Advert extends ReviewSwitches {
  imgurl?: string
  route: RouteRecord
}

/** How the operator wants the details to look. Lengths are hundredths of a rem. */
export interface GoodsDetailsDesign extends BarDesign {
  /** One of four looks, "one" to "four". */
  coupon?: string
  upgrade?: string
  /** By the platform of the goods. */
  advert?: Partial<Record<string, Advert[]>>
  /** 1: adverts are cards, with these corners rounded; otherwise they reach from edge to edge. */
  cardType?: Value
  radius?: Corner[]
  /** Width of an advert in parts of its height. */
  imgh?: Value
  margin_top?: Value
  margin_bottom?: Value
  padding_top?: Value
  padding_bottom?: Value
  out_background?: string
  /** 1: a tip says what sharing earns. */
  share?: Value
  /** 1: the buy button counts the coupon as saved. */
  rate?: Value
  /** 1: Taobao goods have a floating button that copies their code. */
  taokeys?: Value
}

/** The design of the details: the usual looks until the server's are there, and where it tells nothing. */
export function useDesign(): GoodsDetailsDesign {
  const design = reactive<GoodsDetailsDesign>({ coupon: 'one', upgrade: 'one', share: 1, rate: 1, taokeys: 1 })
  void pelDodivCacheVux('details', ([first]) => Object.assign(design, first?.private), '', 3, true)
  return design
}
