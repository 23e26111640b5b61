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
import { nextId, trade, type Holding, type Income, type LiveSource, type Order, type Receiver } from './state.ts'
import { deductible, splitDeductions, type Line } from './sums.ts'
import { tooMuchUnpaid } from './unpaid.ts'

/** One sort of goods that a user wants to buy. */
export interface OrderRequest {
  goods: MallGoods
  /** The chosen value of each group, such as colour and size. */
  attr: string[]
  count: number
  /** The price of a piece that the buyer has seen. If it has changed, the order is refused. */
  seenPrice?: number
  /** The postage that the buyer has seen. If it has changed, the order is refused. */
  seenPostage?: number
  /** How much balance and points the buyer has seen as deducted. No more is taken, even if there is more by now. */
  seenOff?: Partial<Pick<Line, 'balance' | 'points'>>
  note?: string
  /** The id of the buyer's coupon. */
  holding?: number
  /** At a local shop: the buyer picks it up. */
  pickUp?: boolean
  live?: LiveSource
  /** The member in whose small shop it is bought, and what they add to the price, in per cent. */
  resale?: { seller: User; markup: number }
}

export interface Terms {
  receiver: Receiver
  /** Whether the buyer wants to pay from the balance, as far as the shop allows. */
  balance?: boolean
  /** Whether the buyer wants to pay with points, as far as the shop allows. */
  points?: boolean
  /** Whether the buyer has entered the pay password. It is asked last, and only if balance or points are used. */
  prove?: () => boolean
}

/** The rules of the shop, such as how much can be paid from the balance. */
const rulesFor = (office: Office, { store }: MallGoods) =>
  merchantOf(office, { store: store.id })?.merchant?.rules[store.kind] ?? standardRules

const couponFor = (office: Office, user: User, { goods, holding }: OrderRequest): Holding | undefined =>
  holdingsOf(office, user).find((one) => one.id === holding && isGoodFor(office, one, goods))

/** How much of a piece the buyer may still pay from a purse, in cents. Some goods allow that only a few times. */
function allowedFrom(office: Office, user: User, { allowed, ...goods }: MallGoods, purse: 'balance' | 'points') {
  if (!allowed) return Infinity
  const { most, times } = allowed[purse]
  return purchasesOf(office, user, goods).filter(({ sum }) => sum[purse]).length < times ? most : 0
}

/** The markup of a small shop for one piece, in cents. */
const addedTo = ({ goods, attr, resale }: OrderRequest) => (resale ? percent(priceOf(goods, attr), resale.markup) : 0)

const pieceOf = (request: OrderRequest) => priceOf(request.goods, request.attr) + addedTo(request)

/** The cost of a request, and how much may be deducted. */
export function priced(office: Office, user: User, request: OrderRequest, address: string): Line {
  const { goods, count, pickUp, seenOff } = request
  const price = pieceOf(request)
  const coupon = couponFor(office, user, request)?.coupon
  const most = deductible(price, rulesFor(office, goods))
  return {
    price,
    count,
    postage: pickUp ? 0 : postageFor(goods.postage, count, address),
    coupon: coupon && price * count >= coupon.from ? coupon.off : 0,
    balance: Math.min(most.balance, allowedFrom(office, user, goods, 'balance'), seenOff?.balance ?? Infinity),
    points: Math.min(most.points, allowedFrom(office, user, goods, 'points'), seenOff?.points ?? Infinity),
  }
}

/** Limits the deductions to what the buyer has. The first lines come first. */
export function affordable(office: Office, user: User, lines: Line[]): Line[] {
  const left = { balance: balance(office, user), points: points(office, user) }
  return lines.map((line) => {
    const off = { balance: Math.min(line.balance, left.balance), points: Math.min(line.points, left.points) }
    left.balance -= off.balance
    left.points -= off.points
    return { ...line, ...off }
  })
}

/** Why the buyer can't order this. `undefined` if they can. */
function objection(office: Office, user: User, requests: OrderRequest[]): string | undefined {
  if (!requests.length) return '无可结算订单'
  const piecesOf = (isSame: (request: OrderRequest) => boolean) =>
    sum(requests.filter(isSame).map(({ count }) => count))
  const coupons = requests.flatMap(({ holding }) => holding ?? [])
  if (new Set(coupons).size < coupons.length) return '一张优惠券只能使用一次'
  for (const request of requests) {
    const { goods, attr, count, holding, seenPrice = pieceOf(request) } = request
    if (!isChoice(goods, attr)) return '请选择商品规格'
    if (merchantOf(office, { store: goods.store.id })?.uid === user.uid) return '不能购买自己店铺的商品'
    if (seenPrice !== pieceOf(request)) return '商品价格已更新，请重新下单'
    if (!Number.isSafeInteger(count) || count < 1) return '数量有误'
    const choice = attr.join('|')
    if (piecesOf((other) => other.goods === goods && other.attr.join('|') === choice) > stockOf(office, goods, attr))
      return '商品库存不足'
    if (piecesOf((other) => other.goods === goods) > (piecesLeft(office, user, goods) ?? Infinity))
      return '超出限购数量'
    if (!mayBuy(user, goods)) return '等级不足'
    if (holding && !couponFor(office, user, request)) return '优惠券已失效'
  }
  return tooMuchUnpaid(
    office,
    user,
    requests.map(({ count }) => count),
  )
}

/** The share of anchors, in per cent of the price, if the goods have no share of their own. */
const liveShare = 5

/** An anchor's income from a sale in the live room, in cents. */
export function anchorShare({ forAnchor, rate }: Pick<MallGoods, 'forAnchor' | 'rate'>, paid: number, count = 1) {
  const promised = forAnchor === undefined ? percent(paid, liveShare) : forAnchor * count
  // The shop pays it, so it can't be more than what is left after the operator's fee.
  return Math.min(promised, paid - portion({ paid, rate }))
}

/** The incomes of the anchor and of the owner of the small shop. */
function sellersOf(office: Office, request: OrderRequest, { paid }: Earning): Income[] {
  const { goods, live, resale, count } = request
  const anchor = live && allUsers(office).find((user) => user.anchor?.id === live.anchor)
  const forAnchor = anchorShare(goods, paid, count)
  return [
    ...(anchor && forAnchor ? [{ uid: anchor.uid, kind: 'live' as const, amount: forAnchor }] : []),
    ...(resale ? [{ uid: resale.seller.uid, kind: 'shop' as const, amount: addedTo(request) * count }] : []),
  ]
}

/**
 * Places one order for each request, all with one number, and takes goods, coupons, balance and points for them. If
 * that isn't possible, it changes nothing and returns the reason.
 */
export function place(office: Office, user: User, requests: OrderRequest[], terms: Terms): Order[] | string {
  const problem = objection(office, user, requests)
  if (problem) return problem
  const { receiver, prove = () => true } = terms
  const lines = affordable(
    office,
    user,
    requests.map((request) => priced(office, user, request, receiver.address)),
  )
  const isOther = ({ seenPostage, pickUp }: OrderRequest, index: number) =>
    seenPostage !== undefined && !pickUp && seenPostage !== lines[index].postage
  if (requests.some(isOther)) return '运费已更新，请重新下单'
  const sums = splitDeductions(lines, { balance: terms.balance ?? false, points: terms.points ?? false })
  const [fromBalance, fromPoints] = [sum(sums.map((one) => one.balance)), sum(sums.map((one) => one.points))]
  const seenOff = (purse: 'balance' | 'points') => sum(requests.map((request) => request.seenOff?.[purse] ?? 0))
  if (terms.balance && seenOff('balance') > balance(office, user)) return '余额不足'
  if (terms.points && seenOff('points') > points(office, user)) return '积分不足'
  if (fromBalance + fromPoints > 0 && !prove()) return '请输入支付密码'

  const { orders } = trade(office)
  const number = orderNumber(office)
  return requests.map((request, index) => {
    const { goods, attr, count, note, live, resale } = request
    const coupon = sums[index].coupon ? couponFor(office, user, request) : undefined
    const earning = { paid: sums[index].goods - addedTo(request) * count - sums[index].coupon, rate: goods.rate }
    const order: Order = {
      id: nextId(orders),
      number,
      part: number + String(index + 1).padStart(2, '0'),
      source: goods.letter,
      uid: user.uid,
      state: 'open',
      since: { open: office.seconds() },
      goodsId: goods.id,
      title: goods.title,
      picture: goods.pictures[0],
      choice: choiceText(goods, attr),
      count,
      sum: sums[index],
      // In a small shop, members earn as if its owner had bought.
      incomes: [...incomesFrom(office, resale?.seller ?? user, earning), ...sellersOf(office, request, earning)],
      store: goods.store.id,
      fee: portion(earning),
      receiver,
      note: note?.slice(0, 200),
      holding: coupon?.id,
      couponType: coupon?.coupon.type,
      voucher: goods.letter === 'O' ? { code: '', until: 0, pickUp: request.pickUp ?? false, used: 0 } : undefined,
      live,
    }
    order.due = dueTime(office, order)
    orders.push(order)
    takeFor(office, order)
    return order
  })
}
