import { dayAfter, dayAt, type Day } from '../core/calendar.ts'
import { openingDay } from '../core/opening.ts'
import { dice } from '../core/random.ts'
import type { Office } from '../office.ts'
import { finalPrice, type Goods } from './catalogue.ts'

const points = 15
const daysBetween = 2

/** Since the office opened goods cost what they cost now. Before that the price changed each week. */
function priceOn(office: Office, goods: Goods, { number }: Day): number {
  const price = finalPrice(goods)
  if (number >= openingDay(office).number) return price
  const roll = dice(`price ${goods.type} ${goods.id} ${Math.floor(number / 7)}`)
  return Math.round((price * roll.between(96, 130)) / 1000) * 10
}

/** The prices of the goods in the last four weeks, today last. `prices` are in cents. */
export function trendOf(office: Office, goods: Goods): { dates: string[]; prices: number[] } {
  const today = dayAt(office.seconds())
  const days = Array.from({ length: points }, (_, index) => dayAfter(today, (index - points + 1) * daysBetween))
  const dates = days.map((day) => new Date(day.at(12) * 1000))
  return {
    dates: dates.map((date) => `${date.getMonth() + 1}-${date.getDate()}`),
    prices: days.map((day) => priceOn(office, goods, day)),
  }
}
