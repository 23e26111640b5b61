import { allUsers, type User } from '../accounts/users.ts'
import { standardRules } from '../accounts/people.ts'
import { portion, type Earning } from '../goods/commission.ts'
import { mayBuy, piecesLeft } from './buyers.ts'
import { holdingsOf, isGoodFor } from './holdings.ts'
import { choiceText, isChoice, priceOf, type MallGoods } from '../wares/goods.ts'
import { postageFor } from '../wares/postage.ts'
import { stockOf } from '../wares/stock.ts'
import { percent, sum } from '../money.ts'
import type { Office } from '../office.ts'
import { balance, points } from './books.ts'
import { incomesFrom } from './incomes.ts'
import { takeFor } from './moves.ts'
import { merchantOf, purchasesOf } from './orders.ts'
import { orderNumber } from './numbers.ts'
import { dueTime } from './plans.ts'
import { nextId, trade, type Holding, type Income, type Live, type Order, type Receiver } from './state.ts'
import { deductions, settle, type Line } from './sums.ts'
import { tooMuchUnpaid } from './unpaid.ts'

/** What somebody wants to buy. */
export interface Wish {
  goods: MallGoods
  /** The chosen value of each group. */
  attr: string[]
  count: number
  /** What a piece cost when the buyer saw it. They pay that or nothing. */
  seenPrice?: number
  /** The same for its delivery. */
  seenPostage?: number
  /** And what was to be paid of it from the balance and with points: no more is taken, whatever has come in since. */
  seenOff?: Partial<Pick<Line, 'balance' | 'points'>>
  note?: string
  /** The buyer's coupon for it. */
  holding?: number
  /** At a local shop: the buyer comes for it. */
  pickUp?: boolean
  live?: Live
  /** The member in whose small shop it is bought, and what they add to the price, in per cent. */
  resale?: { seller: User; markup: number }
}

export interface Terms {
  receiver: Receiver
  /** Whether the buyer pays what they can from the balance and with points. */
  balance?: boolean
  points?: boolean
  /** Whether the buyer has just proved to be the owner of balance and points. Asked last, and only if it matters. */
  prove?: () => boolean
}

/** What the shop of these goods lets buyers do. */
const rulesFor = (office: Office, { store }: MallGoods) =>
  merchantOf(office, { store: store.id })?.merchant?.rules[store.kind] ?? standardRules

const couponFor = (office: Office, user: User, { goods, holding }: Wish): Holding | undefined =>
  holdingsOf(office, user).find((one) => one.id === holding && isGoodFor(office, one, goods))

/** What the merchant still lets a buyer pay for a piece from a purse. */
function allowedFrom(office: Office, user: User, { allowed, ...goods }: MallGoods, purse: 'balance' | 'points') {
  if (!allowed) return Infinity
  const { most, times } = allowed[purse]
  return purchasesOf(office, user, goods).filter(({ sum }) => sum[purse]).length < times ? most : 0
}

/** What a small shop adds to one piece. */
const addedTo = ({ goods, attr, resale }: Wish) => (resale ? percent(priceOf(goods, attr), resale.markup) : 0)

const pieceOf = (wish: Wish) => priceOf(wish.goods, wish.attr) + addedTo(wish)

/** What a wish costs, and what could be taken off it. */
export function priced(office: Office, user: User, wish: Wish, address: string): Line {
  const { goods, count, pickUp, seenOff } = wish
  const price = pieceOf(wish)
  const coupon = couponFor(office, user, wish)?.coupon
  const most = deductions(price, rulesFor(office, goods))
  return {
    price,
    count,
    postage: pickUp ? 0 : postageFor(goods.postage, count, address),
    coupon: coupon && price * count >= coupon.from ? coupon.off : 0,
    balance: Math.min(most.balance, allowedFrom(office, user, goods, 'balance'), seenOff?.balance ?? Infinity),
    points: Math.min(most.points, allowedFrom(office, user, goods, 'points'), seenOff?.points ?? Infinity),
  }
}

/** The same lines, with no more taken off than the buyer has. The first ones get theirs first. */
export function affordable(office: Office, user: User, lines: Line[]): Line[] {
  const left = { balance: balance(office, user), points: points(office, user) }
  return lines.map((line) => {
    const off = { balance: Math.min(line.balance, left.balance), points: Math.min(line.points, left.points) }
    left.balance -= off.balance
    left.points -= off.points
    return { ...line, ...off }
  })
}

/** Why somebody can't have what they wish for; nothing when they can. */
function objection(office: Office, user: User, wishes: Wish[]): string | undefined {
  if (!wishes.length) return '无可结算订单'
  const piecesOf = (isSame: (wish: Wish) => boolean) => sum(wishes.filter(isSame).map(({ count }) => count))
  const coupons = wishes.flatMap(({ holding }) => holding ?? [])
  if (new Set(coupons).size < coupons.length) return '一张优惠券只能使用一次'
  for (const wish of wishes) {
    const { goods, attr, count, holding, seenPrice = pieceOf(wish) } = wish
    if (!isChoice(goods, attr)) return '请选择商品规格'
    if (merchantOf(office, { store: goods.store.id })?.uid === user.uid) return '不能购买自己店铺的商品'
    if (seenPrice !== pieceOf(wish)) return '商品价格已更新，请重新下单'
    if (!Number.isSafeInteger(count) || count < 1) return '数量有误'
    const choice = attr.join('|')
    if (piecesOf((other) => other.goods === goods && other.attr.join('|') === choice) > stockOf(office, goods, attr))
      return '商品库存不足'
    if (piecesOf((other) => other.goods === goods) > (piecesLeft(office, user, goods) ?? Infinity))
      return '超出限购数量'
    if (!mayBuy(user, goods)) return '等级不足'
    if (holding && !couponFor(office, user, wish)) return '优惠券已失效'
  }
  return tooMuchUnpaid(
    office,
    user,
    wishes.map(({ count }) => count),
  )
}

/** In per cent of the price. */
const liveShare = 5

/** What goes to the anchor in whose live room something was sold, of what the buyer pays for it. */
export function anchorShare({ forAnchor, rate }: Pick<MallGoods, 'forAnchor' | 'rate'>, paid: number, count = 1) {
  const promised = forAnchor === undefined ? percent(paid, liveShare) : forAnchor * count
  // It comes out of what the shop gets: a shop that promises more than that can't pay it.
  return Math.min(promised, paid - portion({ paid, rate }))
}

/** What those get who sold it, besides what everybody earns by a purchase. */
function sellersOf(office: Office, wish: Wish, { paid }: Earning): Income[] {
  const { goods, live, resale, count } = wish
  const anchor = live && allUsers(office).find((user) => user.anchor?.id === live.anchor)
  const forAnchor = anchorShare(goods, paid, count)
  return [
    ...(anchor && forAnchor ? [{ uid: anchor.uid, kind: 'live' as const, amount: forAnchor }] : []),
    ...(resale ? [{ uid: resale.seller.uid, kind: 'shop' as const, amount: addedTo(wish) * count }] : []),
  ]
}

/**
 * Orders what somebody wishes for: one order for each wish, all with one number, to be paid at once. Takes goods,
 * coupons, balance and points for them. Returns why not when it can't, and then nothing has changed.
 */
export function place(office: Office, user: User, wishes: Wish[], terms: Terms): Order[] | string {
  const problem = objection(office, user, wishes)
  if (problem) return problem
  const { receiver, prove = () => true } = terms
  const lines = affordable(
    office,
    user,
    wishes.map((wish) => priced(office, user, wish, receiver.address)),
  )
  const isOther = ({ seenPostage, pickUp }: Wish, place: number) =>
    seenPostage !== undefined && !pickUp && seenPostage !== lines[place].postage
  if (wishes.some(isOther)) return '运费已更新，请重新下单'
  const sums = settle(lines, { balance: terms.balance ?? false, points: terms.points ?? false })
  const [fromBalance, fromPoints] = [sum(sums.map((one) => one.balance)), sum(sums.map((one) => one.points))]
  const seenOff = (purse: 'balance' | 'points') => sum(wishes.map((wish) => wish.seenOff?.[purse] ?? 0))
  if (terms.balance && seenOff('balance') > balance(office, user)) return '余额不足'
  if (terms.points && seenOff('points') > points(office, user)) return '积分不足'
  if (fromBalance + fromPoints > 0 && !prove()) return '请输入支付密码'

  const { orders } = trade(office)
  const number = orderNumber(office)
  return wishes.map((wish, place) => {
    const { goods, attr, count, note, live, resale } = wish
    const coupon = sums[place].coupon ? couponFor(office, user, wish) : undefined
    const earning = { paid: sums[place].goods - addedTo(wish) * count - sums[place].coupon, rate: goods.rate }
    const order: Order = {
      id: nextId(orders),
      number,
      part: number + String(place + 1).padStart(2, '0'),
      source: goods.letter,
      uid: user.uid,
      state: 'open',
      since: { open: office.seconds() },
      goodsId: goods.id,
      title: goods.title,
      picture: goods.pictures[0],
      choice: choiceText(goods, attr),
      count,
      sum: sums[place],
      // A small shop earns by its guests as by purchases of its owner.
      incomes: [...incomesFrom(office, resale?.seller ?? user, earning), ...sellersOf(office, wish, earning)],
      store: goods.store.id,
      fee: portion(earning),
      receiver,
      note: note?.slice(0, 200),
      holding: coupon?.id,
      couponType: coupon?.coupon.type,
      voucher: goods.letter === 'O' ? { code: '', until: 0, pickUp: wish.pickUp ?? false, used: 0 } : undefined,
      live,
    }
    order.due = dueTime(office, order)
    orders.push(order)
    takeFor(office, order)
    return order
  })
}
