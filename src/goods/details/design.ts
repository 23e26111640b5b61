import { reactive } from 'vue'
import { pelDodivCacheVux, type Value } from '@/core'
import type { AdvertDesign, BarDesign } from '@/kit'

/** The operator's design of the details page. */
export interface GoodsDetailsDesign extends BarDesign, AdvertDesign {
  /** One of four looks, "one" to "four". */
  coupon?: string
  upgrade?: string
  /** 1: a tip shows how much sharing earns. */
  share?: Value
  /** 1: the amount on the buy button includes the coupon. */
  rate?: Value
  /** 1: for Taobao goods, a floating button copies their code. */
  taokeys?: Value
}

/** Loads the design of the details page. Defaults apply until it has come, and for all that it doesn't set. */
export function useDesign(): GoodsDetailsDesign {
  const design = reactive<GoodsDetailsDesign>({ coupon: 'one', upgrade: 'one', share: 1, rate: 1, taokeys: 1 })
  void pelDodivCacheVux('details', { isQuiet: true }).then((found) => Object.assign(design, found?.[0]?.private))
  return design
}
