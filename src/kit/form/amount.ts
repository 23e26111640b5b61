import { toCents, type Value } from '@/core'

/**
 * Cleans an amount while it is typed: only digits, one point and two decimals stay, and `most` is the largest amount.
 */
export function amountIn(typed: string, most?: Value): string {
  const [whole, ...rest] = typed.replace(/[^\d.]/g, '').split('.')
  if (!whole && !rest.length) return ''
  const amount = String(Number(whole)) + (rest.length ? `.${rest.join('').slice(0, 2)}` : '')
  return most !== undefined && toCents(amount) > toCents(most) ? String(most) : amount
}
