import type { Value } from '@/core'

export interface Template {
  id: Value
  /** May hold markup. */
  template: string
  /** 1: the provider knows it by `ali_code`, otherwise by `tencent_code`. */
  platform: Value
  ali_code: string
  tencent_code: string
}

/** The money from which messages are paid, and what they cost. */
export interface TextAccount {
  money: Value
  /** One message. */
  price: Value
  template: Template[]
  /** How many messages are offered at once. */
  package: Value[]
  /** How many one buys at least. */
  lowest: Value
  /** Each way to pay with its switch; those of providers with the service fee in per cent, too. */
  alipay?: Value[]
  wechat?: Value[]
  balance?: Value[]
  /** The agreement on payments. */
  content: string
}

/** One message may cost parts of a cent, so amounts are counted in hundredths of it. */
const units = (yuan: Value) => Math.round(Number(yuan) * 10_000)

/** What so many messages cost, in yuan with both decimals. */
export const costOf = (count: Value, price: Value) =>
  (Math.round((Number(count) * units(price)) / 100) / 100).toFixed(2)

/** How many messages an amount pays for. */
export const payableWith = (money: Value, price: Value) =>
  units(price) > 0 ? Math.floor(units(money) / units(price)) : 0

export const codeOf = ({ platform, ali_code, tencent_code }: Template) =>
  Number(platform) === 1 ? ali_code : tencent_code
