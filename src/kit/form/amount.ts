import { toCents, type Value } from '@/core'

/** What counts of an amount that is being typed: digits, one point and two decimals, and no more than there is. */
export function amountIn(typed: string, most?: Value): string {
  const [whole, ...rest] = typed.replace(/[^\d.]/g, '').split('.')
  if (!whole && !rest.length) return ''
  const amount = String(Number(whole)) + (rest.length ? `.${rest.join('').slice(0, 2)}` : '')
  return most !== undefined && toCents(amount) > toCents(most) ? String(most) : amount
}
