import { cents } from '../money.ts'
import { finalPrice, type Goods } from './catalogue.ts'
import { own } from '../own.ts'
import { goodsAt } from './addresses.ts'
import { allNames } from './tables/index.ts'

const plain = (text: string) => text.toLowerCase().replace(/[\s\p{P}]+/gu, '')

const shareIn = (text: string, parts: string[]) => parts.filter((part) => text.includes(part)).length / parts.length

/** Only so many characters of a search are compared. No title is longer, and a long pasted text would take too much time. */
const comparedLength = 100

const pairsOf = (words: string) => Array.from({ length: words.length - 1 }, (_, start) => words.slice(start, start + 2))

/**
 * How much of a text stands in others, from 0 to 1. Chinese has no blanks between words, so characters and pairs of
 * them are compared: the order of words does not matter, and a whole title copied elsewhere finds its goods.
 */
export function likeness(wanted: string): (text: string) => number {
  const words = plain(wanted.slice(0, comparedLength))
  if (words.length < 2) return (text) => (words && plain(text).includes(words) ? 1 : 0)
  const pairs = pairsOf(words)
  return (text) => {
    const compared = plain(text)
    const inPairs = shareIn(compared, pairs)
    return inPairs && (inPairs + shareIn(compared, [...words])) / 2
  }
}

const leastLikeness = 0.4

/** Like `likeness`, but ignores words that none of these texts has. Of "降噪耳机 地铁上用的" it compares 降噪 and 耳机. */
function sharedWords(wanted: string, texts: readonly string[]): (text: string) => number {
  const all = plain(texts.join(' '))
  const known = pairsOf(plain(wanted.slice(0, comparedLength)).padEnd(1)).filter((pair) => all.includes(pair))
  return (text) => (known.length ? shareIn(plain(text), known) : 0)
}

export const linkMark = /https?:\/\/[\w=?./&%:#~+-]+/i
/** In texts that were shared from Taobao, the title of the goods stands between these marks. */
const titleMark = /「([^」]+)」/

/** The words of a copied text to search for: the title in it, or everything but the link. */
export const wordsIn = (text: string) => titleMark.exec(text)?.[1] ?? text.split(linkMark).join('')

/**
 * The items that match a search, the best match first. If none matches the whole text, only the words that items have count.
 */
export function byLikeness<T>(text: string, list: readonly T[], textOf: (item: T) => string): T[] {
  const wanted = wordsIn(text)
  const found = mostAlike(list, textOf, likeness(wanted))
  return found.length ? found : mostAlike(list, textOf, sharedWords(wanted, list.map(textOf)))
}

/** The items that are most like the search, the best match first. Matches far worse than the best are left out. */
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

/** The goods to which the text's link leads, if it has one; otherwise those that match its words, the best match first. */
function matching(text: string, goods: readonly Goods[]): Goods[] {
  const linked = goodsAt(text)
  return linked && goods.includes(linked) ? [linked] : byLikeness(text, goods, aboutGoods)
}

/** The orders in which lists can be sorted, by the names that calls use. */
export const ordersBy = <T extends { volume: number }>(
  price: (item: T) => number,
): Record<string, (one: T, other: T) => number> => ({
  volume_desc: (one, other) => other.volume - one.volume,
  volume_asc: (one, other) => one.volume - other.volume,
  price_asc: (one, other) => price(one) - price(other),
  price_desc: (one, other) => price(other) - price(one),
})

const orders = ordersBy<Goods>(finalPrice)

/** Tells whether a price lies in the range that a call names. */
export function wantedPrice({ minprice, maxprice }: Record<string, string>) {
  const [least, most] = [cents(minprice) ?? 0, cents(maxprice) || Infinity]
  return (price: number) => price >= least && price <= most
}

/** Whether goods belong to a category, whatever its level. */
export const isIn = ({ category, subcategory, kind }: Goods, id: number) =>
  [category.id, subcategory.id, kind.id].includes(id)

/** Filters and sorts goods by the fields of a call. Without `sort` they keep their order. */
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
