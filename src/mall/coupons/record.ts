import { fromCents, toCents, type Value } from '@/core'

/**
 * A coupon of a shop in the mall or nearby, from the merchant who makes it to the buyer who spends it: whoever buys for
 * `least_price` gets `offset_price` off. Amounts are yuan, times Unix seconds.
 */
export interface MallCoupon {
  id: Value
  name: string
  /** 1 for goods, 2 for a shop, anything else for everything. */
  type: Value
  /** What it is good for; empty for the other types. */
  goods_id?: Value
  store_id?: Value
  offset_price: Value
  least_price: Value
  start_time?: Value
  end_time: Value
  /** How many there are, and how many one buyer may take. */
  number?: Value
  user_number: Value

  /** For its merchant. 1: buyers can take it. */
  status?: Value
  create_time?: Value
  /** The picture of its goods, or that of the shop. */
  img?: string
  logo?: string

  /** For a buyer. 1: they have taken all that they may. */
  draw?: Value
  /** One that they hold, and who gave it. */
  hold_id?: Value
  managename?: string
  manageicon?: string
}

/** The most that a merchant's coupon may take off, when the shop may give away so many per cent of the least spend. */
export const largestOffset = (least: Value, percent: Value) =>
  fromCents(Math.round((toCents(least) * Number(percent)) / 100))
