import { dayNumbered, lastDays } from '../core/calendar.ts'
import { findGoods, type Goods } from '../goods/catalogue.ts'
import type { Platform } from '../goods/platforms.ts'
import { dice } from '../core/random.ts'
import type { Office } from '../office.ts'
import { write } from './copywriting.ts'
import { findShelf, type Shelf } from './shelves.ts'

/**
 * A post of share material. It is computed from its number, and there are new ones every day. The next release may compute
 * another post from the same number, so posts that users have chosen are stored as a `KeptPost`.
 */
export interface Post {
  id: number
  shelf: Shelf
  /** One, or several in a report. */
  goods: Goods[]
  /** Seconds. */
  time: number
  /** The text of a post that was kept. */
  text?: string
}

/** The stored content of a post that a user has chosen. */
export interface KeptPost {
  id: number
  goods: { type: Platform; id: string }[]
  text: string
}

/** The hours at which posts come out. */
const hours = [8, 10.5, 12.5, 15, 18, 20, 21.5]
const daysShown = 14

/** The number of a post is made of the day, the shelf, and the position among the posts of the day. */
const idOf = (day: number, shelf: Shelf, index: number) => (day * 100 + shelf.id) * 10 + index

function goodsFor({ id, goods, voice }: Shelf, number: number): Goods[] {
  const first = number % goods.length
  const roll = dice(`report ${id} ${number}`)
  if (voice || roll.chance(0.35)) return [goods[first]]
  const others = [...goods.slice(first + 1), ...goods.slice(0, first)]
  const alike = others.filter(({ category }) => category === goods[first].category)
  return [goods[first], ...alike.slice(0, roll.between(2, 4))]
}

function post(day: number, shelf: Shelf, index: number): Post {
  const id = idOf(day, shelf, index)
  const minutes = dice(`post ${id}`).between(0, 55) / 60
  const goods = goodsFor(shelf, day * hours.length + index)
  return { id, shelf, goods, time: dayNumbered(day).at(hours[index] + minutes) }
}

/** The posts of a shelf, the latest first. */
export const postsOn = (office: Office, shelf: Shelf, days = daysShown): Post[] =>
  lastDays(office, days)
    .flatMap(({ number }) => hours.map((_, index) => post(number, shelf, index)).reverse())
    .filter(({ time }) => time <= office.seconds())

function postNumbered(number: number): Post | undefined {
  const shelf = findShelf(Math.floor(number / 10) % 100)
  const index = number % 10
  if (!Number.isSafeInteger(number) || number < 0 || !shelf || index >= hours.length) return
  return post(Math.floor(number / 1000), shelf, index)
}

/** A post by its number, however long ago it came out. */
export function findPost(office: Office, id: string | number | undefined): Post | undefined {
  const found = postNumbered(Number(id))
  return found && found.time <= office.seconds() ? found : undefined
}

/** The text of a post about goods; it is the same wherever the post is shown. */
export const textOf = ({ id, shelf, goods, text }: Post) =>
  text ?? (shelf.voice ? write(goods[0], shelf.voice, dice(`text ${id}`)) : goods.map(({ title }) => title).join('\n'))

export const keptFrom = (post: Post): KeptPost => ({
  id: post.id,
  goods: post.goods.map(({ type, id }) => ({ type, id })),
  text: textOf(post),
})

/** A kept post as it was when a user chose it; `undefined` once its goods are gone. */
export function postFrom({ id, goods, text }: KeptPost): Post | undefined {
  const found = goods.flatMap((one) => findGoods(one.type, one.id) ?? [])
  const post = postNumbered(id)
  return post && found.length ? { ...post, goods: found, text } : undefined
}

/** Earlier releases kept the number of a post alone. */
export function upgradePosts<T extends { post: KeptPost }>(records: T[]): T[] {
  return records.flatMap((record) => {
    if (typeof record.post !== 'number') return record
    const post = postNumbered(record.post)
    return post ? { ...record, post: keptFrom(post) } : []
  })
}
