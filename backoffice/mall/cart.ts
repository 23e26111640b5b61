import type { User } from '../accounts/users.ts'
import { endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { findMallGoods, type MallGoods } from './goods.ts'

/** Goods that a buyer has put aside. */
export interface CartLine {
  id: number
  uid: number
  letter: MallGoods['letter']
  goodsId: string
  /** The chosen value of each group; none for goods without variants. */
  attr: string[]
  amount: number
}

const carts = slice('carts', () => ({ lines: [] as CartLine[], lastId: 0 }))

/** The numbers by which the app names the two carts. */
const letters: Record<string, MallGoods['letter']> = { 1: 'Z', 2: 'O' }

const isSame = (attr: string[]) => (variant: { attr: string[] }) => variant.attr.join('|') === attr.join('|')

const stockOf = ({ variants, stock }: MallGoods, attr: string[]) =>
  variants.length ? (variants.find(isSame(attr))?.stock ?? 0) : stock

/** Why nobody may have so many of these goods in a cart; nothing when it is all right. */
function objection(goods: MallGoods | undefined, attr: string[], amount: number): string | undefined {
  if (!goods) return '商品已下架'
  const stock = stockOf(goods, attr)
  if (goods.quota && goods.quota < stock && amount > goods.quota) return '已达最大限购次数'
  if (amount > stock) return '已达最大库存'
}

/** Puts goods into a cart, onto the line that has them already if there is one. */
export function putInCart(office: Office, { uid }: User, goods: MallGoods, attr: string[], amount = 1) {
  const cart = carts(office)
  const isLine = (line: CartLine) =>
    line.uid === uid && line.letter === goods.letter && line.goodsId === goods.id && isSame(attr)(line)
  const known = cart.lines.find(isLine)
  const problem = objection(goods, attr, (known?.amount ?? 0) + amount)
  if (problem) return refuse(problem)

  if (known) known.amount += amount
  else cart.lines.push({ id: ++cart.lastId, uid, letter: goods.letter, goodsId: goods.id, attr, amount })
  return ok('', '添加成功')
}

export const cartOf = (office: Office, { uid }: User, letter: MallGoods['letter']) =>
  carts(office).lines.filter((line) => line.uid === uid && line.letter === letter)

const subtract = '2'

export const carting = endpoints({
  /** Sets a line's amount with `nums`, or changes it by `num`. */
  'o2o_mall_cart/modifyAmount': forUser(({ office, user, fields }) => {
    const line = cartOf(office, user, letters[fields.apitupe]).find(({ id }) => String(id) === fields.id)
    if (!line) return refuse('购物车中没有该商品')

    const step = fields.type === subtract ? -Number(fields.num) : Number(fields.num)
    const amount = fields.nums ? Number(fields.nums) : line.amount + step
    if (!Number.isSafeInteger(amount) || amount < 1) return refuse('数量有误')

    const isMore = amount > line.amount
    const problem = isMore && objection(findMallGoods(line.letter, line.goodsId), line.attr, amount)
    if (problem) return refuse(problem)
    line.amount = amount
    return ok('', '修改成功')
  }),
})
