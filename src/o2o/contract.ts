import type { Value } from '@/core'
import type { MallGoodsCard, MallOrderRecord, SettlementParam, StoreRecord } from '@/mall'

/** A search that keeps to one shop. */
interface ShopOnly {
  storeId?: Value
  shopName?: string
}

/** In the coordinates of the map service. */
interface Place {
  lng?: Value
  lat?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    /** `type` 1 is the mall. */
    'o2o-mall/cash-coupon-frame': { type?: Value }
    'o2o-mall/cash-coupon-win': { type?: Value }
    'o2o-mall/comment-frame': PageParams['o2o-mall/comment-win']
    'o2o-mall/comment-win': { id: Value; type?: string }
    /** `type` is `mall`, `o2o`, or `down` at a counter; `ret` is `err` when nothing was paid. */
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
    /** `type` "1" or `mall` is the mall, as is none; "0" or `o2o` are the shops nearby. */
    'o2o-mall/search-original': ShopOnly & { type?: string }
    'o2o/bmap-frame': Place
    'o2o/city-frame': None
    'o2o/city-win': None
    'o2o/complain': { shop?: StoreRecord; openType?: string; title?: string }
    /** What the code at the counter says. */
    'o2o/cousume-order': { content?: string }
    'o2o/goods-details': MallGoodsCard
    /** An order, or a place. */
    'o2o/navigation-GoShop': Place & { id?: Value }
    'o2o/o2o-license': { id?: Value }
    'o2o/o2o-shop': { store_id?: Value }
    /** `status` is what the list says of the order. */
    'o2o/order-details': { id: Value; status?: Value }
    'o2o/pay-o2o': SettlementParam
    'o2o/refund': { goods: MallOrderRecord }
  }
  interface Events {
    /** Orders have changed, and the one that is shown. */
    o2oOrderList: undefined
    o2oOrderDetail: undefined
  }
}
