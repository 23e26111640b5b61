import { serverDate, type Value } from '@/core'
import { priceFormat } from '@/kit'

/** The money that the user has invested in coins. Amounts are in yuan. */
export interface CoinWallet {
  /** The name of the coin. */
  title: string
  total: Value
  /** By how many yuan a coin has risen today. */
  yield: Value
  /** By how many yuan a coin rose yesterday. */
  preEarn: Value
  /** By how many yuan a coin has risen in total. */
  set: Value
  /** What the user has earned with their coins. */
  income?: Value
  /**
   * `money`: how much the user can move back to the balance. `user`: how much they can move from the balance to the
   * coins.
   */
  money: Value
  user: Value
  /** The rules, as HTML. */
  content?: string
  /** The income of the last 30 days, the oldest first. Today's is `null` until it is known. */
  data: (Value | null)[]
}

export const loadingText = '计算中'

/** The value of all coins of the user. */
export const worthOf = (wallet?: CoinWallet) => (wallet ? priceFormat(wallet.total) : loadingText)

/** Converts a part to per cent, without rounding errors: 7, not 7.000000000000001. */
export const percent = (part: Value) => Number((Number(part) * 100).toFixed(4))

/** The dates of the last days up to today, as short labels for a chart. */
export const lastDays = (count: number, today = serverDate()) =>
  Array.from({ length: count }, (_, index) => {
    const day = new Date(today.getFullYear(), today.getMonth(), today.getDate() - count + 1 + index)
    return `${day.getMonth() + 1}/${day.getDate()}`
  })
