import { fromCents, toCents } from '@/core'
import type { Rule } from './level'

/** A term for which the user can buy a level. Amounts are in yuan. */
export interface Term {
  key: string
  name: string
  price: number
  former?: number
  saving?: number
}

const names = { month: 'VIP月卡', season: 'VIP季卡', year: 'VIP年卡', yongjiu: '永久' }

/** The terms that the user can buy. `former` and `saving` are only set if the usual price is higher. */
export function termsOf({ condition, three = {}, former = {} }: Rule): Term[] {
  if (!Number(condition?.three)) return []
  return Object.entries(names)
    .map(([key, name]) => ({ key, name, price: Number(three[key]) || 0, before: Number(former[key]) || 0 }))
    .filter(({ price }) => price > 0)
    .map(({ before, ...term }) =>
      before > term.price
        ? { ...term, former: before, saving: Number(fromCents(toCents(before) - toCents(term.price))) }
        : term,
    )
}
