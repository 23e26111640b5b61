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
  /** The goods for which the coupon can be used. Empty for the other types. */
  goods_id?: Value
  /** The shop for which the coupon can be used. Empty for the other types. */
  store_id?: Value
  offset_price: Value
  least_price: Value
  start_time?: Value
  end_time: Value
  /** How many coupons there are. */
  number?: Value
  /** How many of them a buyer may claim. */
  user_number: Value

  /** Only in the merchant's list. 1: buyers can claim the coupon. */
  status?: Value
  /** The picture of the goods. */
  img?: string
  /** The logo of the shop. */
  logo?: string

  /** Only in a buyer's list. 1: the buyer has claimed as many as they may. */
  draw?: Value
  /** Only for claimed coupons: the id of the claimed coupon. */
  hold_id?: Value
  /** Only for claimed coupons: the name of the shop. */
  managename?: string
  /** Only for claimed coupons: the logo of the shop. */
  manageicon?: string
}

/** The highest `offset_price` in yuan for a least amount. `percent` is the share of it that the operator allows. */
export const largestOffset = (least: Value, percent: Value) =>
  fromCents(Math.round((toCents(least) * Number(percent)) / 100))
