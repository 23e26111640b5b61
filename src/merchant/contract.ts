import type { Value } from '@/core'
import type { Row, SoldCase } from './orders/record'
import type { ManagedStore, StoreKind } from './store'

/**
 * The parameters of the pages that open from the merchant centre. `type` is "1" for the shop in the mall and "0" for
 * the local shop.
 */
interface ShopToolParam {
  title?: string
  storeType?: string
  type?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    'mall-user/deliver-goods': { shoptype: StoreKind; orderId: Value; title?: string }
    /** `of`: whether the user chooses a category of goods or a kind of local shop. `cid` is the present choice. */
    'mall-user/goods-sort': { of: 'goods' | 'shops'; type?: StoreKind; cid?: Value }
    /**
     * With the type `delverGoods` the page answers with the chosen courier. Otherwise it saves it as the shop's
     * default.
     */
    'mall-user/matter-logistics': { type?: string; name?: string; id?: Value; title?: string }
    /** From the list of cases the case and its state are given, too. */
    'mall-user/matter-order-details': { orderid: Value; type?: string; list?: Row; refundStatus?: Value }
    'mall-user/merchant-address-edit': { shoptype: StoreKind; orderId: Value; title?: string }
    'mall-user/merchant-comment-frame': { type?: Value }
    'mall-user/merchant-comment-win': ShopToolParam
    'mall-user/merchant-commission': { title?: string }
    'mall-user/merchant-coupon-edit': { type?: StoreKind; id?: Value }
    'mall-user/merchant-coupon-frame': { type?: Value }
    'mall-user/merchant-coupon-win': ShopToolParam
    'mall-user/merchant-goods-edit': { type?: StoreKind; id?: Value }
    'mall-user/merchant-home': None
    'mall-user/merchant-matter-frame': { cateId?: Value; orderStatus?: string }
    'mall-user/merchant-matter-win': ShopToolParam & { orderStatus?: string }
    'mall-user/merchant-money-code': ShopToolParam
    'mall-user/merchant-order-info-frame': { type?: Value }
    'mall-user/merchant-order-info-win': ShopToolParam
    'mall-user/merchant-pay-money': None
    'mall-user/merchant-push-log-frame': { id?: Value }
    'mall-user/merchant-push-log-win': { title?: string; type?: Value }
    'mall-user/merchant-receiving-address': { list: SoldCase }
    /** `content` is the text of the QR code that the customer has scanned. */
    'mall-user/merchant-set-money': { content?: string }
    'mall-user/merchant-shop-site': ShopToolParam
    'mall-user/merchant-site': { storeType?: string; storeStatus?: ManagedStore | ''; title?: string }
    'mall-user/merchant-window': None
    'mall-user/merchants-bill': ShopToolParam & PageParams['user/user-bill']
    'mall-user/merchants-bill-contact': PageParams['user/bill-contact']
    'mall-user/merchants-earnings': ShopToolParam
    'mall-user/merchants-enter': None
    'mall-user/merchants-goods-frame': { type?: Value }
    'mall-user/merchants-goods-win': ShopToolParam
    'mall-user/merchants-order-details': PageParams['user/bill-details']
    'mall-user/merchat-login': { content?: string }
    'mall-user/postage-template': { postage_id?: Value }
    'mall-user/refund-deliver-goods': { list: SoldCase }
    /** `mallO2oType` 1: a local shop. 2: the mall. */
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
    /** `matterSuccess`: a case has changed. `matterDeliverSuccess`: an order was sent. */
    matterSuccess: undefined
    matterDeliverSuccess: undefined
  }
}
