import { fromCents, toCents } from '@/core'
import type { Rule } from './level'

/** A period for which the user can buy a level: a month, a quarter, a year or for ever. Amounts are in yuan. */
export interface LevelPeriod {
  key: string
  name: string
  price: number
  former?: number
  saving?: number
}

const names = { month: 'VIP月卡', season: 'VIP季卡', year: 'VIP年卡', yongjiu: '永久' }

/** The periods that the user can buy. `former` and `saving` are only set if the usual price is higher. */
export function periodsOf({ condition, three = {}, former = {} }: Rule): LevelPeriod[] {
  if (!Number(condition?.three)) return []
  return Object.entries(names)
    .map(([key, name]) => ({ key, name, price: Number(three[key]) || 0, before: Number(former[key]) || 0 }))
    .filter(({ price }) => price > 0)
    .map(({ before, ...period }) =>
      before > period.price
        ? { ...period, former: before, saving: Number(fromCents(toCents(before) - toCents(period.price))) }
        : period,
    )
}
