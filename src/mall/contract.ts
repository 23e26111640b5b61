import type { MallCoupon } from './coupons/record'
import type { VariantChoice } from './goods/record'

declare module '@/engine/page' {
  interface Answers {
    'mall/mall-goods-attr': VariantChoice
    'mall/mall-shop-coupon': { coupon: MallCoupon }
  }
  interface Events {
    /** Orders have changed. */
    mallOrderList: undefined
    orderPaySuccess: { value: string }
    orderSearch: string
    /** The operator was asked to decide a case. */
    KeFuIntervention: undefined
    /** Goods of a small shop have changed. */
    ResetOrderList: undefined
    /** The button of the cart's window. */
    headBtn: { key: string }
  }
}
