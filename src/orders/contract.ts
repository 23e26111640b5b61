/*
 * Merges the routes of the user pages, with the parameters that each page takes, and three events
 * into the interfaces of `@/engine/page`. Because it holds types alone, it checks callers at
 * compile time and leaves nothing to run.
 */
import type { Value } from '@/core'
import type { OrderFilter } from './filter/filter'
import type { ScoreOrderRecord } from './points/exchanges'

/**
 * The imports above make this a module, so the block extends the existing interfaces. Without them
 * it would declare a new module of that name instead.
 */
declare module '@/engine/page' {
  interface PageParams {
    'user/about-us': { title?: string }
    'user/collect-edit': None
    'user/collect-edit-frame': { type?: Value }
    'user/collect-edit-win': None
    'user/collect-search': { type: Value; title?: string }
    'user/coupons-frame': { cateId?: Value }
    'user/coupons-win': { type?: string }
    /** Shows the article with this `id`, or the text of the category `cid`. */
    'user/document': { id?: Value; cid?: Value; title?: string }
    'user/feedback': { title?: string }
    'user/feedback-win': { title?: string }
    'user/find-coupons': None
    'user/foot-print': None
    'user/help-center': None
    'user/order-all': None
    'user/order-back': { openType?: string; title?: string }
    'user/order-frame': { status?: Value; order_type?: string }
    'user/order-screening': { title?: string; callbackName?: 'orderSreening' | 'rebateOrderFiltrate' }
    /** `status` 1 shows the orders of the user's team first. */
    'user/order-win': { status?: Value; order_type?: string; shopType?: Value }
    'user/score-exchange-frame': None
    'user/score-exchange-win': None
    'user/score-goods-details': { goodsId: Value }
    'user/score-logistics-info': { orderid: Value }
    'user/score-order-details': { details: ScoreOrderRecord }
    'user/score-record-frame': None
    'user/score-record-win': None
    'user/score-shop-frame': None
    'user/score-shop-win': None
    'user/service': None
  }
  // Each key gives the type of its event's data. Both values of `callbackName` above are event
  // keys with an `OrderFilter` as data, so key and parameter must keep the same spelling.
  interface Events {
    orderSreening: OrderFilter
    collectEditHeadBtn: { key: string }
    scoreGoodsExchanged: undefined
  }
}
