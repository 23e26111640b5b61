import type { Value } from './globals'

/** Where a coupon of the mall or of a local shop can be used. 1: for some goods. 2: in one shop. 3: for everything. */
type CouponType = 1 | 2 | 3

/** What screens call the coupons of each type, and the tab for them in lists. */
const kinds: Record<CouponType, { name: string; tab: string }> = {
  1: { name: '商品', tab: '商品' },
  2: { name: '商铺', tab: '店铺' },
  3: { name: '通用', tab: '官方' },
}

/** The tabs of a list of coupons, in the order of the types. */
export const couponTabs = Object.values(kinds).map(({ tab }) => tab)

/** The name of a type, such as 商品优惠券. Empty for 0, which is the type of an order without a coupon. */
export const couponName = (type: Value = 0, noun = '优惠券') =>
  type in kinds ? kinds[type as CouponType].name + noun : ''
