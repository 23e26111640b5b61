import { dayNumbered, lastDays } from '../core/calendar.ts'
import type { Goods } from '../goods/catalogue.ts'
import { dice } from '../core/random.ts'
import type { Office } from '../office.ts'
import { findShelf, type Shelf } from './shelves.ts'

/** A post of share material. It follows from its number, so none is kept: there are new ones every day. */
export interface Post {
  id: number
  shelf: Shelf
  /** One, or several in a report. */
  goods: Goods[]
  /** Seconds. */
  time: number
}

/** When posts come out. */
const hours = [8, 10.5, 12.5, 15, 18, 20, 21.5]
const daysShown = 14

/** A number tells the day, the shelf and the place among the day's posts. */
const idOf = (day: number, shelf: Shelf, place: number) => (day * 100 + shelf.id) * 10 + place

function goodsFor({ id, goods, voice }: Shelf, number: number): Goods[] {
  const first = number % goods.length
  const roll = dice(`report ${id} ${number}`)
  if (voice || roll.chance(0.35)) return [goods[first]]
  const others = [...goods.slice(first + 1), ...goods.slice(0, first)]
  const alike = others.filter(({ category }) => category === goods[first].category)
  return [goods[first], ...alike.slice(0, roll.between(2, 4))]
}

function post(day: number, shelf: Shelf, place: number): Post {
  const id = idOf(day, shelf, place)
  const minutes = dice(`post ${id}`).between(0, 55) / 60
  const goods = goodsFor(shelf, day * hours.length + place)
  return { id, shelf, goods, time: dayNumbered(day).at(hours[place] + minutes) }
}

/** The posts of a shelf, the latest first. */
export const postsOn = (office: Office, shelf: Shelf, days = daysShown): Post[] =>
  lastDays(office, days)
    .flatMap(({ number }) => hours.map((_, place) => post(number, shelf, place)).reverse())
    .filter(({ time }) => time <= office.seconds())

/** A post by its number, however long ago it came out. */
export function findPost(office: Office, id: string | number | undefined): Post | undefined {
  const number = Number(id)
  const shelf = findShelf(Math.floor(number / 10) % 100)
  const place = number % 10
  if (!Number.isSafeInteger(number) || number < 0 || !shelf || place >= hours.length) return
  const found = post(Math.floor(number / 1000), shelf, place)
  return found.time <= office.seconds() ? found : undefined
}
