import { reactive } from 'vue'
import { pelDodivCacheVux, type Value } from '@/core'
import type { AdvertDesign, BarDesign } from '@/kit'

/** How the operator wants the details to look. */
export interface GoodsDetailsDesign extends BarDesign, AdvertDesign {
  /** One of four looks, "one" to "four". */
  coupon?: string
  upgrade?: string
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
  void pelDodivCacheVux('details', { isQuiet: true }).then((found) => Object.assign(design, found?.[0]?.private))
  return design
}
