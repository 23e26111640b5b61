import { toCents, type Value } from '@/core'

/** Goods that are cheaper for users with a privilege card. */
export interface PrivilegeGoodsRecord {
  id: Value
  name: string
  /** For coupons, the other parts of the name. */
  attr?: string
  product_name?: string
  logo?: string
  /** The notes on the use: markup, with its tags escaped as entities. */
  intro?: string
  /** The official price. `exposed_price` is the price with the card. */
  price?: Value
  exposed_price?: Value
  /** The factor on the official price, such as 0.85. */
  exposed_discount?: Value
  /** 1: recharges an account of the buyer, otherwise a coupon. */
  type?: Value
  type_num?: Value
}

export const fullName = ({ name, attr = '', product_name = '' }: PrivilegeGoodsRecord) => name + attr + product_name

/** The price of `count` pieces, in yuan. */
export const costOf = (price: Value | undefined, count: number) => (toCents(price) * count) / 100

export const payCalls = ['privilege_goods/alipay', 'privilege_goods/wxpay'] as const
