import { serverDate, type Value } from '@/core'
import { priceFormat } from '@/kit'

/** What the user has parked in coins. Amounts are yuan. */
export interface CoinWallet {
  /** The name of the coin. */
  title: string
  total: Value
  /** What a coin has risen by today, as a part of a yuan; yesterday, and altogether. */
  yield: Value
  preEarn: Value
  set: Value
  /** What the user has earned. */
  income?: Value
  /** What can be taken out, and what the balance can give. */
  money: Value
  user: Value
  /** The rules; may hold markup. */
  content?: string
  /** The income of the last 30 days, the oldest first. That of today may not be known yet. */
  data: (Value | null)[]
}

export const unknown = '计算中'

/** What all coins of the user are worth. */
export const worthOf = (wallet?: CoinWallet) => (wallet ? priceFormat(wallet.total) : unknown)

/** Without the crumbs that a computer leaves when it multiplies: 7, not 7.000000000000001. */
export const percent = (part: Value) => Number((Number(part) * 100).toFixed(4))

/** So many days up to today, as the axis of a chart has room for them. */
export const lastDays = (count: number, today = serverDate()) =>
  Array.from({ length: count }, (_, place) => {
    const day = new Date(today.getFullYear(), today.getMonth(), today.getDate() - count + 1 + place)
    return `${day.getMonth() + 1}/${day.getDate()}`
  })
