import type { Value } from '@/core'
import type { OrderFilter } from '@/orders'
import type { PrivilegeGoodsRecord } from './privileges/goods'
import type { PrivilegeOrderRecord } from './privileges/orders'
import type { ShopVisit } from './shops/shops'

/** Colours of a page that the operator has designed. */
interface HeadLook {
  title?: string
  bodybgColor?: string
  headbgColor?: string
}

declare module '@/engine/page' {
  interface PageParams {
    'rebate/rebate-detail': { id?: Value }
    'rebate/rebate-index': None
    'rebate/rebate-jump': ShopVisit
    'rebate/rebate-order-frame': { order_type?: string; status?: Value }
    /** `status` 1: the orders with which the user earns as a promoter. Otherwise the user's own orders. */
    'rebate/rebate-order-win': { title?: string; status?: Value; orderType?: string; shopType?: string }
    'rebate/rebate-rules': { rulesText?: string; title?: string }
    'rebate/rebate-search': None
    'rebate/rebate-tour': HeadLook & { id?: string; type?: Value }
    'rebate/rebateorder-shaixuan': { callbackName?: 'rebateOrderFiltrate' }
    'vipcard/vipcard-coupon-details': PrivilegeGoodsRecord
    'vipcard/vipcard-direct-details': PrivilegeGoodsRecord
    'vipcard/vipcard-entity': None
    'vipcard/vipcard-index': HeadLook
    'vipcard/vipcard-index-two': None
    'vipcard/vipcard-list-frame': { id?: Value; type?: Value; style?: string }
    /** With `cate` "cate" the goods have categories. */
    'vipcard/vipcard-list-win': { id?: Value; title?: string; type?: Value; cate?: string }
    'vipcard/vipcard-mycard': None
    'vipcard/vipcard-myorder': None
    'vipcard/vipcard-order-detail': PrivilegeOrderRecord
    /** `cardtype` 2: the operator sells printed cards. Otherwise the cards are virtual. */
    'vipcard/vipcard-popup': { cardtype?: Value }
    'vipcard/vipcard-virtual': None
  }
  interface Events {
    rebateOrderFiltrate: OrderFilter
  }
}
