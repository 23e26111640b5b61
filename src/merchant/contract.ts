import type { Value } from '@/core'
import type { Row, SoldCase } from './orders/record'
import type { ManagedStore, StoreKind } from './store'

/** What a merchant works with, for the shop that they look at: `type` is "1" for the mall and "0" for a local shop. */
interface ShopTool {
  title?: string
  storeType?: string
  type?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    'mall-user/deliver-goods': { shoptype: StoreKind; orderId: Value; title?: string }
    /** The categories of goods, or the kinds of local shops; `cid` is the one in use. */
    'mall-user/goods-sort': { of: 'goods' | 'shops'; type?: StoreKind; cid?: Value }
    /** `delverGoods`: another page wants to know. Otherwise the choice is the shop's own from now on. */
    'mall-user/matter-logistics': { type?: string; name?: string; id?: Value; title?: string }
    /** A list of complaints sends the complaint along, and how it stands. */
    'mall-user/matter-order-details': { orderid: Value; type?: string; list?: Row; refundStatus?: Value }
    'mall-user/merchant-address-edit': { shoptype: StoreKind; orderId: Value; title?: string }
    'mall-user/merchant-comment-frame': { type?: Value }
    'mall-user/merchant-comment-win': ShopTool
    'mall-user/merchant-commission': { title?: string }
    'mall-user/merchant-coupon-edit': { type?: StoreKind; id?: Value }
    'mall-user/merchant-coupon-frame': { type?: Value }
    'mall-user/merchant-coupon-win': ShopTool
    'mall-user/merchant-goods-edit': { type?: StoreKind; id?: Value }
    'mall-user/merchant-home': None
    'mall-user/merchant-matter-frame': { cateId?: Value; orderStatus?: string }
    'mall-user/merchant-matter-win': ShopTool & { orderStatus?: string }
    'mall-user/merchant-money-code': ShopTool
    'mall-user/merchant-order-info-frame': { type?: Value }
    'mall-user/merchant-order-info-win': ShopTool
    'mall-user/merchant-pay-money': None
    'mall-user/merchant-push-log-frame': { id?: Value }
    'mall-user/merchant-push-log-win': { title?: string; type?: Value }
    'mall-user/merchant-receiving-address': { list: SoldCase }
    /** What the code at the counter says. */
    'mall-user/merchant-set-money': { content?: string }
    'mall-user/merchant-shop-site': ShopTool
    'mall-user/merchant-site': { storeType?: string; storeStatus?: ManagedStore | ''; title?: string }
    'mall-user/merchant-window': None
    'mall-user/merchants-bill': ShopTool & PageParams['user/user-bill']
    'mall-user/merchants-bill-contact': PageParams['user/bill-contact']
    'mall-user/merchants-earnings': ShopTool
    'mall-user/merchants-enter': None
    'mall-user/merchants-goods-frame': { type?: Value }
    'mall-user/merchants-goods-win': ShopTool
    'mall-user/merchants-order-details': PageParams['user/bill-details']
    'mall-user/merchat-login': { content?: string }
    'mall-user/postage-template': { postage_id?: Value }
    'mall-user/refund-deliver-goods': { list: SoldCase }
    /** `mallO2oType` 1 is a local shop, 2 the mall. */
    'mall-user/refund-detail': { id?: Value; list: Row; mallO2oType: Value }
    'mall-user/refuse-refund-reason': { list: SoldCase; mallO2oType: Value; type?: 'intervene' }
    'mall-user/shopIntStatus': None
    'mall-user/third-logistics': { title?: string }
  }
  interface Answers {
    'mall-user/goods-sort': { id: Value; name: string }
    'mall-user/postage-template': { id: Value; name: string }
    'mall-user/matter-logistics': { id: Value; name: string }
    'mall-user/merchant-pay-money': { price: string }
  }
  interface Events {
    /** A case has moved on, and an order was sent. */
    matterSuccess: undefined
    matterDeliverSuccess: undefined
  }
}
