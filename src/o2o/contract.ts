import type { Value } from '@/core'
import type { MallGoodsCard, MallOrderRecord, SettlementParam, StoreRecord } from '@/mall'

/** Limits a search to one shop. */
interface ShopOnly {
  storeId?: Value
  shopName?: string
}

/** A point in the coordinates of the map service. */
interface Place {
  lng?: Value
  lat?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    /** With `type` 1 the coupons of the mall, otherwise those of local shops. */
    'o2o-mall/cash-coupon-frame': { type?: Value }
    'o2o-mall/cash-coupon-win': { type?: Value }
    'o2o-mall/comment-frame': PageParams['o2o-mall/comment-win']
    'o2o-mall/comment-win': { id: Value; type?: string }
    /** `type` is `mall`, `o2o`, or `down` for a payment at a shop's counter. `ret` is `err` if nothing was paid. */
    'o2o-mall/operate-status': { type: string; ret: string; goods_order?: Value; payType: Value; title?: string }
    'o2o-mall/order-mall-frame': { status?: string }
    'o2o-mall/order-o2o-frame': { status?: string }
    'o2o-mall/order-win': { type?: Value; status?: string }
    'o2o-mall/publish-evaluate': {
      orderid: Value
      goods: { title: string; img: string; goods_attr?: string }
      type: 'mall' | 'o2o'
    }
    'o2o-mall/search-entire-frame': { type?: Value; wd?: string; storeId?: Value }
    /** `type` is the tab that is shown first. */
    'o2o-mall/search-entire-win': ShopOnly & { type: '0' | '1'; wd: string }
    /** With `type` "0" or `o2o` it searches local shops, otherwise the mall. */
    'o2o-mall/search-original': ShopOnly & { type?: string }
    'o2o/bmap-frame': Place
    'o2o/city-frame': None
    'o2o/city-win': None
    'o2o/complain': { shop?: StoreRecord; openType?: string; title?: string }
    /** `content` is the text of the code that the merchant has scanned. */
    'o2o/cousume-order': { content?: string }
    'o2o/goods-details': MallGoodsCard
    /** The way to the shop of the order `id`, or to the coordinates. */
    'o2o/navigation-GoShop': Place & { id?: Value }
    'o2o/o2o-license': { id?: Value }
    'o2o/o2o-shop': { store_id?: Value }
    /** `status` is the order's status in the list from which it is opened. */
    'o2o/order-details': { id: Value; status?: Value }
    'o2o/pay-o2o': SettlementParam
    'o2o/refund': { goods: MallOrderRecord }
  }
  interface Events {
    /** Local orders have changed: their list is loaded again. */
    o2oOrderList: undefined
    /** The order whose details are open has changed: they are loaded again. */
    o2oOrderDetail: undefined
  }
}
