import { pelDorouteVux, type Value } from '@/core'

export interface LifeCouponSubcategoryRecord {
  cid: Value
  name: string
  logo?: string
}

export interface LifeCouponRecord {
  /** The logo of the service. */
  logo?: string
  name: string
  /** The discount. */
  title: string
  coupon_desc?: string
  /** The page of the service on which the user takes the coupon. */
  coupon_url: string
}

export const openCoupon = ({ coupon_url: url, name: title }: LifeCouponRecord) =>
  pelDorouteVux({
    url: 'index/url',
    name: 'index-url',
    openType: 'win',
    islogin: '0',
    power: 0,
    pageParam: { url, urlType: 'tengxun', title },
  })
