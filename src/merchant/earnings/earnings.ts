import type { Value } from '@/core'

export type Shop = 'mall' | 'o2o' | 'down'

/** The income of one shop in a period. */
interface Takings {
  /** The number of paid orders. */
  num: Value
  /** The estimated earnings. `undefined` for payments at the counter. */
  earning?: Value
  /** The earnings from orders that the buyers have received. */
  account: Value
}

export type Period = 'today' | 'yesterday' | 'month' | 'lastmonth'

export interface Earnings extends Record<Period, Partial<Record<Shop, Takings>>> {
  money: Value
  today_price: Value
  month_price: Value
  lastmonth_price: Value
}

/** The name of each period on its tab and in a sentence. */
export const periods: Record<Period, [tab: string, word: string]> = {
  today: ['今天', '今日'],
  yesterday: ['昨天', '昨日'],
  month: ['本月', '本月'],
  lastmonth: ['上月', '上月'],
}

export const shopNames: Record<Shop, string> = { mall: '自营', o2o: 'O2O', down: '线下' }

/** Explanations of the figures. */
export const meanings = {
  付款笔数: '所有付款订单数量',
  预估收益: '创建的有效订单预估收益',
  预估结算: '确认收货后订单的收益,结算后收益将转到余额中',
}

const sum = (values: (Value | undefined)[]) =>
  values.reduce<number>((all, value) => all + Math.round(Number(value ?? 0) * 100), 0) / 100

/** The total of all shops. */
export function totalOf(shops: Earnings[Period]): Takings {
  const all = Object.values(shops)
  return {
    num: sum(all.map(({ num }) => num)),
    // Payments at the counter have no estimate, as they are credited at once.
    earning: sum([shops.mall?.earning, shops.o2o?.earning]),
    account: sum(all.map(({ account }) => account)),
  }
}
