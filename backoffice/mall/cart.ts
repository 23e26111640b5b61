import type { User } from '../accounts/users.ts'
import { toAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import type { LiveSource } from '../trade/state.ts'
import { piecesLeft } from '../trade/buyers.ts'
import { findMallGoods } from '../wares/shelves.ts'
import { isChoice, type MallGoods, type ShopLetter } from '../wares/goods.ts'
import { stockOf } from '../wares/stock.ts'

/** One choice of some goods in a cart. */
export interface CartLine {
  id: number
  uid: number
  letter: ShopLetter
  goodsId: string
  /** The chosen value of each group. Empty for goods without variants. */
  attr: string[]
  amount: number
  live?: LiveSource
}

const carts = slice('carts', () => ({ lines: [] as CartLine[], lastId: 0 }))

export const cartOf = (office: Office, { uid }: User, letter: ShopLetter) =>
  carts(office).lines.filter((line) => line.uid === uid && line.letter === letter)

const isOf = (line: CartLine, { letter, id }: MallGoods) => line.letter === letter && line.goodsId === id

/** Whether a line holds these goods in this choice. */
export const holds = (line: CartLine, goods: MallGoods, attr: string[]) =>
  isOf(line, goods) && line.attr.join('|') === attr.join('|')

/**
 * Why these lines can't hold so many pieces. `undefined` if they can. A purchase limit counts all choices of the goods,
 * so other lines count, too.
 */
function objection(
  { office, user, lines }: { office: Office; user: User; lines: (CartLine | undefined)[] },
  goods: MallGoods,
  attr: string[],
  amount: number,
): string | undefined {
  const stock = stockOf(office, goods, attr)
  const others = cartOf(office, user, goods.letter).filter((line) => isOf(line, goods) && !lines.includes(line))
  const left = others.reduce((left, line) => left - line.amount, piecesLeft(office, user, goods) ?? Infinity)
  if (left < stock && amount > left) return '已达最大限购次数'
  if (amount > stock) return '已达最大库存'
}

/** Tells other folders that a user has put goods of a live room into the cart. */
export const [inCart, whenInCart] = toAbove<[office: Office, user: User, goods: MallGoods, live: LiveSource]>()

/** Adds one piece to the cart, to the same line if there is one. Returns the reason if that isn't possible. */
export function putInCart(office: Office, user: User, goods: MallGoods, attr: string[], live?: LiveSource) {
  if (!isChoice(goods, attr)) return '请选择商品规格'
  const cart = carts(office)
  const known = cartOf(office, user, goods.letter).find((line) => holds(line, goods, attr))
  const problem = objection({ office, user, lines: [known] }, goods, attr, (known?.amount ?? 0) + 1)
  if (problem) return problem

  if (known) Object.assign(known, { amount: known.amount + 1, live: live ?? known.live })
  else {
    const wanted = { letter: goods.letter, goodsId: goods.id, attr }
    cart.lines.push({ id: ++cart.lastId, uid: user.uid, ...wanted, amount: 1, live })
  }
  if (live) inCart(office, user, goods, live)
}

/** Changes the number of pieces. Less is always possible. */
export function setAmount(office: Office, user: User, line: CartLine, amount: number) {
  const goods = findMallGoods(office, line.letter, line.goodsId)
  if (!goods) return '商品已下架'
  if (!Number.isSafeInteger(amount) || amount < 1) return '数量有误'
  const problem = amount > line.amount && objection({ office, user, lines: [line] }, goods, line.attr, amount)
  if (problem) return problem
  line.amount = amount
}

export function takeFromCart(office: Office, lines: CartLine[]) {
  const cart = carts(office)
  cart.lines = cart.lines.filter((line) => !lines.includes(line))
}

/** Changes the choice of a line. If another line has that choice already, the two are merged. */
export function setChoice(office: Office, user: User, line: CartLine, attr: string[]) {
  const goods = findMallGoods(office, line.letter, line.goodsId)
  if (!goods || !isChoice(goods, attr)) return '请选择商品规格'
  const twin = cartOf(office, user, line.letter).find((one) => one !== line && holds(one, goods, attr))
  const amount = line.amount + (twin?.amount ?? 0)
  const problem = objection({ office, user, lines: [line, twin] }, goods, attr, amount)
  if (problem) return problem
  Object.assign(line, { attr, amount })
  if (twin) takeFromCart(office, [twin])
}
