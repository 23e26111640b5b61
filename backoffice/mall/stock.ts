import { slice, type Office } from '../office.ts'
import { variantOf, type MallGoods } from './goods.ts'

/** How many pieces left the shelves since the shop opened, by goods and choice. */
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
