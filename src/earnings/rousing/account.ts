import type { Value } from '@/core'

export interface Template {
  id: Value
  /** The text of the message. It may contain HTML. */
  template: string
  /**
   * 1: the message is sent by the provider that knows the template as `ali_code`. Otherwise the code is `tencent_code`.
   */
  platform: Value
  ali_code: string
  tencent_code: string
}

/** The user's balance for text messages, and what they cost. */
export interface TextAccount {
  money: Value
  /** The price of one message, in yuan. */
  price: Value
  template: Template[]
  /** The numbers of messages that the page suggests. */
  package: Value[]
  /** The least number of messages that the user can buy. */
  lowest: Value
  /**
   * For each payment method, the first value says whether it is switched on. For Alipay and WeChat, the second one is
   * the service fee in per cent.
   */
  alipay?: Value[]
  wechat?: Value[]
  balance?: Value[]
  /** The agreement on payments. */
  content: string
}

/** Converts yuan to hundredths of a cent, because the price of a message may contain parts of a cent. */
const units = (yuan: Value) => Math.round(Number(yuan) * 10_000)

/** The cost of a number of messages, in yuan with two decimals. */
export const costOf = (count: Value, price: Value) =>
  (Math.round((Number(count) * units(price)) / 100) / 100).toFixed(2)

/** How many messages the user can pay for with an amount. */
export const payableWith = (money: Value, price: Value) =>
  units(price) > 0 ? Math.floor(units(money) / units(price)) : 0

export const codeOf = ({ platform, ali_code, tencent_code }: Template) =>
  Number(platform) === 1 ? ali_code : tencent_code
