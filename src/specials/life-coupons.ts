import { pelDorouteVux, type Value } from '@/core'

export interface LifeCouponSubcategoryRecord {
  cid: Value
  name: string
  logo?: string
}

export interface LifeCouponRecord {
  /** Of the service. */
  logo?: string
  name: string
  /** What it takes off. */
  title: string
  coupon_desc?: string
  /** The page of the service on which it is taken. */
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
