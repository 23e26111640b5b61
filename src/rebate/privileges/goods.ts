import { toCents, type Value } from '@/core'

/** Something that is cheaper for those with a card. */
export interface PrivilegeGoodsRecord {
  id: Value
  name: string
  /** The other parts of a coupon's name. */
  attr?: string
  product_name?: string
  logo?: string
  /** How it is used: markup whose brackets are written out. */
  intro?: string
  /** What others pay. */
  price?: Value
  exposed_price?: Value
  /** What remains of the price: 0.85. */
  exposed_discount?: Value
  /** 1: goes to an account of the buyer; others are coupons. */
  type?: Value
  type_num?: Value
}

export const fullName = ({ name, attr = '', product_name = '' }: PrivilegeGoodsRecord) => name + attr + product_name

/** What so many cost, in yuan. */
export const costOf = (price: Value | undefined, count: number) => (toCents(price) * count) / 100

export const payCalls = ['privilege_goods/alipay', 'privilege_goods/wxpay'] as const
