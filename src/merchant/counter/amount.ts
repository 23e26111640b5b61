import { toCents, type Value } from '@/core'

/** What payers may take off at a merchant's counter, and what they have for it. Money is in yuan. */
export interface CounterTerms {
  /** Whether the merchant takes balance and points, and for which part of an amount at most, in per cent. */
  balance: Value | boolean
  integral: Value | boolean
  balance_bai: Value
  integral_bai: Value
  money: Value
  score: Value
  /** What a point is worth. */
  inte: Value
  shopname: string
}

/** The amount that a merchant's code asks for; nothing when the payer tells it. It is the last part of the text. */
export function amountOf(code: string): string {
  const amount = code.split(',').at(-1) ?? ''
  return /^\d+(\.\d{1,2})?$/.test(amount) && Number(amount) > 0 ? amount : ''
}

const share = (cents: number, percent: Value) => Math.round((cents * Number(percent)) / 100)

/** What could be taken off an amount, in cents: from the balance, and with points. */
export function mostOff(price: number, { balance_bai, integral_bai, money, score, inte }: CounterTerms) {
  return {
    balance: Math.min(share(price, balance_bai), toCents(money)),
    points: Math.min(share(price, integral_bai), toCents(Number(score) * Number(inte))),
  }
}

/** What is taken off, and what is left to pay, in cents. Points pay no more than the balance leaves. */
export function reckon(price: number, terms: CounterTerms | undefined, use: { balance: boolean; points: boolean }) {
  const most = terms && mostOff(price, terms)
  const balance = (use.balance && most?.balance) || 0
  const points = (use.points && Math.min(most?.points ?? 0, price - balance)) || 0
  return { balance, points, due: price - balance - points }
}
