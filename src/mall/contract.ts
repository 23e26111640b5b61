import type { Value } from '@/core'
import type { AfterSaleCase } from './cases/record'
import type { CouponsParam } from './coupons/coupons'
import type { MallCoupon } from './coupons/record'
import type { MallGoods, MallGoodsCard, SalesContext, VariantChoice } from './goods/record'
import type { MallOrderRecord } from './orders/record'
import type { SettlementParam } from './settlement/useSettlement'
import type { SmallShopGoodsRecord, SmallShopRecord } from './small-shop/record'
import type { ShopShareParam } from './small-shop/sharing'
import type { PromotionKind } from './promotion/orders'
import type { Standard } from './stores/record'
import type { VariantQuestion } from './variants/useVariants'

declare module '@/engine/page' {
  interface PageParams {
    'mall/discuss-history': { orderid: Value }
    'mall/goods-details': MallGoodsCard
    'mall/kefu': { goods: AfterSaleCase; title?: string; openType?: string }
    'mall/logistics-info': { orderid: Value; type?: Value }
    'mall/mall-goods-attr': VariantQuestion & Partial<SalesContext>
    'mall/mall-goods-coupon': CouponsParam
    'mall/mall-mine': None
    /** `status` is the order's status in the list from which the page is opened. */
    'mall/mall-order-details': { orderId: Value; status?: Value }
    'mall/mall-shop': { store_id?: Value }
    'mall/mall-shop-coupon': CouponsParam
    'mall/mall-special-frame': None
    'mall/mall-special-win': None
    'mall/pay-mall': SettlementParam
    /** `refundType` is one of `CaseKind`, and `goods` the order. */
    'mall/refund-after-sale': {
      refundType: Value
      goods: MallOrderRecord
      money?: Value
      title?: string
      openType?: string
    }
    'mall/refund-details': { orderId: Value; type: Value; details: MallOrderRecord }
    /** `status` is only given when the buyer has received the goods. Then they can also be returned or exchanged. */
    'mall/refund-service': { address: MallOrderRecord; orderid?: Value; money?: Value; status?: string }
    'mall/service-explain': { standard?: Standard }
    'mall/shopping-cart-frame': { type?: Value }
    'mall/shopping-cart-win': { storeType?: string }
    'mall/write-order-information': { type: Value; goods: AfterSaleCase }
    'my-store/add-mystore-frame': MallGoods
    'my-store/mystore-goods-manage-mall': None
    'my-store/mystore-goods-manage-o2o': None
    'my-store/mystore-goods-manage-setting': SmallShopGoodsRecord
    'my-store/mystore-goods-manage-win': None
    'my-store/mystore-index': None
    'my-store/mystore-share': ShopShareParam & { isimg?: boolean }
    'my-store/mystore-store-setting': SmallShopRecord
    'my-store/shop-order-frame': { type?: Value; status?: string }
    'my-store/shop-order-win': { type?: Value }
    'o2o-mall/generalize-order-frame': { type?: PromotionKind; order_type?: string }
    'o2o-mall/generalize-order-win': { type?: string; status?: string }
  }
  interface Answers {
    'mall/mall-goods-attr': VariantChoice
    'mall/mall-shop-coupon': { coupon: MallCoupon }
  }
  interface Events {
    /** Orders have changed. */
    mallOrderList: undefined
    orderPaySuccess: { value: string }
    orderSearch: string
    /** The buyer has asked customer service to decide a case. */
    KeFuIntervention: undefined
    /** Goods of a small shop have changed. */
    ResetOrderList: undefined
    /** The user has tapped the button that switches the manage mode in the cart's window. */
    headBtn: { key: string }
  }
}
