import { day } from '../core/calendar.ts'
import { finalPrice, type Goods } from './catalogue.ts'
import { dice } from '../core/random.ts'

const points = 15
const daysBetween = 2

/** Prices change by the week, so that the same day always has the same price. */
function priceAt(goods: Goods, time: number): number {
  const week = Math.floor(time / (7 * day * 1000))
  const roll = dice(`price ${goods.type} ${goods.id} ${week}`)
  return Math.round((finalPrice(goods) * roll.between(96, 130)) / 1000) * 10
}

/** What the goods cost in the last four weeks, today last. `prices` are in cents. */
export function trendOf(goods: Goods, now: number): { dates: string[]; prices: number[] } {
  const times = Array.from({ length: points }, (_, place) => now - (points - 1 - place) * daysBetween * day * 1000)
  return {
    dates: times.map((time) => `${new Date(time).getMonth() + 1}-${new Date(time).getDate()}`),
    prices: [...times.slice(0, -1).map((time) => priceAt(goods, time)), finalPrice(goods)],
  }
}
