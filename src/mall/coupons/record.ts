import { fromCents, toCents, type Value } from '@/core'

/**
 * A coupon of a shop in the mall or of a local shop, as merchants and buyers see it. An order of at least `least_price`
 * costs `offset_price` less. Amounts are in yuan, times in Unix seconds.
 */
export interface MallCoupon {
  id: Value
  name: string
  /** Where the coupon can be used. `core/coupons.ts` has the types. */
  type: Value
  /** The id of the goods or of the shop for which the coupon can be used. Empty for the other types. */
  goods_id?: Value
  store_id?: Value
  offset_price: Value
  least_price: Value
  start_time?: Value
  end_time: Value
  /** `number` is how many coupons there are, `user_number` how many a buyer may claim. */
  number?: Value
  user_number: Value

  /** Only in the merchant's list. 1: buyers can claim the coupon. */
  status?: Value
  /** The picture of the goods, and the logo of the shop. */
  img?: string
  logo?: string

  /** Only in a buyer's list. 1: the buyer has claimed as many as they may. */
  draw?: Value
  /** Only for coupons that the buyer has claimed: the id of the claimed coupon, and the name and logo of the shop. */
  hold_id?: Value
  managename?: string
  manageicon?: string
}

/** The highest `offset_price` in yuan for a least amount. `percent` is the share of it that the operator allows. */
export const largestOffset = (least: Value, percent: Value) =>
  fromCents(Math.round((toCents(least) * Number(percent)) / 100))
