import { slice, type Office } from '../office.ts'
import { variantOf, type MallGoods } from './goods.ts'

/** How many pieces left the shelves since the shop opened, by goods and choice; below 0 when more came. */
const taken = slice('stock', () => ({}) as Record<string, number>)

const shelf = ({ letter, id }: MallGoods, attr: string[]) => [letter + id, ...attr].join('|')

const full = (goods: MallGoods, attr: string[]) =>
  goods.variants.length ? (variantOf(goods, attr)?.stock ?? 0) : goods.stock

/** How many there are of a choice. */
export const stockOf = (office: Office, goods: MallGoods, attr: string[]) =>
  full(goods, attr) - (taken(office)[shelf(goods, attr)] ?? 0)

/** How many there are altogether. */
export const stockOfAll = (office: Office, goods: MallGoods) =>
  goods.variants.length
    ? goods.variants.reduce((sum, { attr }) => sum + stockOf(office, goods, attr), 0)
    : stockOf(office, goods, [])

/** Takes pieces off the shelf; with a count below 0 they come back. */
export function takeStock(office: Office, goods: MallGoods, attr: string[], count: number) {
  const place = shelf(goods, attr)
  taken(office)[place] = (taken(office)[place] ?? 0) + count
}

/** How many pieces people have ordered and kept since the office opened, by goods and by shop. */
const sold = slice('sold', () => ({}) as Record<string, number>)

/** Hands pieces over to a buyer; with a count below 0 they come back. */
export function sell(office: Office, goods: MallGoods, attr: string[], count: number) {
  takeStock(office, goods, attr, count)
  for (const key of [goods.letter + goods.id, goods.store.id]) sold(office)[key] = (sold(office)[key] ?? 0) + count
}

/** How many were ever sold. */
export const soldOf = (office: Office, { letter, id, volume }: MallGoods) => volume + (sold(office)[letter + id] ?? 0)

/** The same of all goods of a shop, since the office opened. */
export const soldSince = (office: Office, store: string) => sold(office)[store] ?? 0

/** Changes how many there are altogether. Each choice keeps its part of them. */
export function restock(office: Office, goods: MallGoods, total: number) {
  const choices = goods.variants.length ? goods.variants.map(({ attr }) => attr) : [[]]
  const before = choices.map((attr) => stockOf(office, goods, attr))
  const sum = before.reduce((all, stock) => all + stock, 0)
  let [seen, given] = [0, 0]
  choices.forEach((attr, place) => {
    seen += sum ? before[place] / sum : 1 / choices.length
    const stock = Math.round(total * seen) - given
    given += stock
    takeStock(office, goods, attr, before[place] - stock)
  })
}
