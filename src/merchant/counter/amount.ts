import { toCents, type Value } from '@/core'

/** The deductions that a merchant allows at the counter, and the customer's balance and points. Money is in yuan. */
export interface CounterTerms {
  /** Whether the merchant accepts payments from the balance. */
  balance: Value | boolean
  /** Whether the merchant accepts points. */
  integral: Value | boolean
  /** The largest share of the amount from the balance, in per cent. */
  balance_bai: Value
  /** The largest share of the amount from points, in per cent. */
  integral_bai: Value
  /** The customer's balance. */
  money: Value
  /** The customer's points. */
  score: Value
  /** The value of a point. */
  inte: Value
  shopname: string
}

/** The amount in the text of a merchant's QR code, which is its last part. Empty if the customer enters the amount. */
export function amountOf(code: string): string {
  const amount = code.split(',').at(-1) ?? ''
  return /^\d+(\.\d{1,2})?$/.test(amount) && Number(amount) > 0 ? amount : ''
}

const share = (cents: number, percent: Value) => Math.round((cents * Number(percent)) / 100)

/** The highest deductions for an amount, from the balance and with points. In cents. */
export function largestDeductions(price: number, { balance_bai, integral_bai, money, score, inte }: CounterTerms) {
  return {
    balance: Math.min(share(price, balance_bai), toCents(money)),
    points: Math.min(share(price, integral_bai), toCents(Number(score) * Number(inte))),
  }
}

/** Splits an amount into deductions and the rest that is due, in cents. Points only pay what the balance leaves. */
export function splitAmount(
  price: number,
  terms: CounterTerms | undefined,
  use: { balance: boolean; points: boolean },
) {
  const most = terms && largestDeductions(price, terms)
  const balance = (use.balance && most?.balance) || 0
  const points = (use.points && Math.min(most?.points ?? 0, price - balance)) || 0
  return { balance, points, due: price - balance - points }
}
