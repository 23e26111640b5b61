/*
 * Extends the types of the page module with the parameters that the sharing pages take and with
 * the event about planted posts. It holds types alone, so nothing here runs.
 */
import type { Value } from '@/core'
import type { Plant } from './circle/plants'
import type { EarningParam } from './earning/material'
import type { PosterParam, SharePanelParam } from './panel'

/** Goods for which the server writes a share text. */
interface GoodsTextParam {
  /**
   * The one field that callers must give.
   */
  goodsid: Value
  title?: string
  intro?: string
  img?: string
  price?: Value
  discountPrice?: Value
  coupon_price?: Value
  commission_rate?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    /** `sortType` is the number of the tab. */
    'activity/circle-frame': { sortType?: Value }
    'activity/circle-new-collection': None
    'activity/circle-new-frame': { sortType?: Value }
    'activity/circle-new-search': None
    'activity/circle-new-win': None
    'activity/circle-win': None
    'layer/robot-share': { image: string[]; text: string; keysLink: string; timekey: string }
    'layer/share': SharePanelParam
    'layer/special-share': PosterParam
    'layer/taokeys-comfirm': GoodsTextParam
    'o2o-mall/goods-share': EarningParam
  }
  // The key must equal the event name in `plants.ts`, whose sender and listener both use this
  // payload.
  interface Events {
    circlePlant: Plant
  }
}
