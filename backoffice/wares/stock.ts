import { slice, type Office } from '../office.ts'
import { variantOf, type MallGoods } from './goods.ts'

/** How many pieces have gone since the shop opened, by goods and variant. Below 0, more pieces have come than gone. */
const taken = slice('stock', () => ({}) as Record<string, number>)

const keyOf = ({ letter, id }: MallGoods, attr: string[]) => [letter + id, ...attr].join('|')

/** The stock of a variant when the shop opened. */
const openingStock = (goods: MallGoods, attr: string[]) =>
  goods.variants.length ? (variantOf(goods, attr)?.stock ?? 0) : goods.stock

/** The stock of a variant. */
export const stockOf = (office: Office, goods: MallGoods, attr: string[]) =>
  openingStock(goods, attr) - (taken(office)[keyOf(goods, attr)] ?? 0)

/** The stock of all variants together. */
export const stockOfAll = (office: Office, goods: MallGoods) =>
  goods.variants.length
    ? goods.variants.reduce((sum, { attr }) => sum + stockOf(office, goods, attr), 0)
    : stockOf(office, goods, [])

/** Takes pieces from the stock, or puts them back if `count` is below 0. */
export function takeStock(office: Office, goods: MallGoods, attr: string[], count: number) {
  const key = keyOf(goods, attr)
  taken(office)[key] = (taken(office)[key] ?? 0) + count
}

/** How many pieces were sold since the office opened, by goods and by shop. Returned ones don't count. */
const sold = slice('sold', () => ({}) as Record<string, number>)

/** Counts pieces as sold and takes them from the stock. A count below 0 takes a sale back. */
export function sell(office: Office, goods: MallGoods, attr: string[], count: number) {
  takeStock(office, goods, attr, count)
  for (const key of [goods.letter + goods.id, goods.store.id]) sold(office)[key] = (sold(office)[key] ?? 0) + count
}

/** How many pieces of some goods were ever sold. */
export const soldOf = (office: Office, { letter, id, volume }: MallGoods) => volume + (sold(office)[letter + id] ?? 0)

/** How many pieces a shop has sold since the office opened. */
export const soldSince = (office: Office, store: string) => sold(office)[store] ?? 0

/**
 * Sets the stock of all variants together. Additional pieces go to the variants that have the fewest. Missing ones are taken
 * from those that have the most.
 */
export function restock(office: Office, goods: MallGoods, total: number) {
  const choices = goods.variants.length ? goods.variants.map(({ attr }) => attr) : [[]]
  const stocks = choices.map((attr) => ({ attr, stock: stockOf(office, goods, attr) }))
  const isMore = total > stockOfAll(office, goods)
  // The variants that can keep their stock come first. The others get equal shares of the rest.
  stocks.sort((one, other) => (isMore ? other.stock - one.stock : one.stock - other.stock))
  let left = total
  stocks.forEach(({ attr, stock }, index) => {
    const share = Math.floor(left / (stocks.length - index))
    const next = isMore ? Math.max(stock, share) : Math.min(stock, share)
    left -= next
    takeStock(office, goods, attr, stock - next)
  })
}
