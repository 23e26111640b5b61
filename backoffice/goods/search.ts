import { cents } from '../money.ts'
import { finalPrice, type Goods } from './catalogue.ts'
import { own } from '../own.ts'
import { goodsAt } from './addresses.ts'
import { allNames } from './tables/index.ts'

const plain = (text: string) => text.toLowerCase().replace(/[\s\p{P}]+/gu, '')

const shareIn = (text: string, parts: string[]) => parts.filter((part) => text.includes(part)).length / parts.length

/** No title is longer. What people paste can be, and would keep everybody else waiting. */
const mostCompared = 100

const pairsOf = (words: string) => Array.from({ length: words.length - 1 }, (_, start) => words.slice(start, start + 2))

/**
 * How much of a text stands in others, from 0 to 1. Chinese has no blanks between words, so characters and pairs of
 * them are compared: the order of words does not matter, and a whole title copied elsewhere finds its goods.
 */
export function likeness(wanted: string): (text: string) => number {
  const words = plain(wanted.slice(0, mostCompared))
  if (words.length < 2) return (text) => (words && plain(text).includes(words) ? 1 : 0)
  const pairs = pairsOf(words)
  return (text) => {
    const place = plain(text)
    const inPairs = shareIn(place, pairs)
    return inPairs && (inPairs + shareIn(place, [...words])) / 2
  }
}

const leastLikeness = 0.4

/** The same, by what any of these texts has: of "降噪耳机 地铁上用的" that is 降噪 and 耳机. */
function sharedWords(wanted: string, texts: readonly string[]): (text: string) => number {
  const all = plain(texts.join(' '))
  const known = pairsOf(plain(wanted.slice(0, mostCompared)).padEnd(1)).filter((pair) => all.includes(pair))
  return (text) => (known.length ? shareIn(plain(text), known) : 0)
}

export const linkMark = /https?:\/\/[\w=?./&%:#~+-]+/i
/** Taobao puts the title of shared goods so between its own words. */
const titleMark = /「([^」]+)」/

/** What a text says that people have copied somewhere: the letters of a link mean nothing. */
export const wordsIn = (text: string) => titleMark.exec(text)?.[1] ?? text.split(linkMark).join('')

/** What a text means among things that have a text each. People who search with whole sentences say more than that. */
export function byLikeness<T>(text: string, list: readonly T[], textOf: (item: T) => string): T[] {
  const wanted = wordsIn(text)
  const found = mostAlike(list, textOf, likeness(wanted))
  return found.length ? found : mostAlike(list, textOf, sharedWords(wanted, list.map(textOf)))
}

/** The most alike first. Far worse matches than the best are none. */
function mostAlike<T>(list: readonly T[], textOf: (item: T) => string, like: (text: string) => number): T[] {
  const rated = list.map((item) => ({ item, rating: Math.round(like(textOf(item)) * 10) / 10 }))
  const best = Math.max(...rated.map(({ rating }) => rating))
  return rated
    .filter(({ rating }) => rating >= Math.max(leastLikeness, best * 0.7))
    .sort((one, other) => other.rating - one.rating)
    .map(({ item }) => item)
}

const aboutGoods = ({ title, kind, subcategory, category, shop }: Goods) =>
  `${title} ${allNames(kind, subcategory, category, shop)}`

/** The goods that a text means: those at the end of its link when they are among them, or else the most alike first. */
function matching(text: string, goods: readonly Goods[]): Goods[] {
  const linked = goodsAt(text)
  return linked && goods.includes(linked) ? [linked] : byLikeness(text, goods, aboutGoods)
}

/** The orders in which lists can be had, by what the goods cost. */
export const ordersBy = <T extends { volume: number }>(
  price: (item: T) => number,
): Record<string, (one: T, other: T) => number> => ({
  volume_desc: (one, other) => other.volume - one.volume,
  volume_asc: (one, other) => one.volume - other.volume,
  price_asc: (one, other) => price(one) - price(other),
  price_desc: (one, other) => price(other) - price(one),
})

const orders = ordersBy<Goods>(finalPrice)

/** Whether a price is one that a call asks for. */
export function wantedPrice({ minprice, maxprice }: Record<string, string>) {
  const [least, most] = [cents(minprice) ?? 0, cents(maxprice) || Infinity]
  return (price: number) => price >= least && price <= most
}

/** Whether goods belong to a category, whatever its level. */
export const isIn = ({ category, subcategory, kind }: Goods, id: number) =>
  [category.id, subcategory.id, kind.id].includes(id)

/** Applies the fields by which lists are narrowed and put in order. Without an order the goods keep theirs. */
export function chosen(goods: readonly Goods[], fields: Record<string, string>): readonly Goods[] {
  const category = Number(fields.cid || 0)
  const isWanted = wantedPrice(fields)
  const leastCoupon = cents(fields.maxquan) ?? 0
  const couponsOnly = fields.coupon === 'true' || fields.coupon === '1'

  const fitting = goods.filter(
    (one) =>
      (!category || isIn(one, category)) &&
      isWanted(finalPrice(one)) &&
      (!couponsOnly || one.coupon > 0) &&
      one.coupon >= leastCoupon,
  )
  const found = fields.keywords ? matching(fields.keywords, fitting) : fitting
  const order = own(orders, fields.sort)
  return order ? [...found].sort(order) : found
}
