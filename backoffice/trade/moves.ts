import { randomInt } from 'node:crypto'
import { rise } from '../accounts/grades.ts'
import { userByUid } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import { refundPayment } from '../partners/payment.ts'
import { choiceIn } from '../wares/goods.ts'
import { sell } from '../wares/stock.ts'
import { book } from './books.ts'
import { tellState } from './happenings.ts'
import { caseOf, daysToUse, goodsOfOrder, hasOpenCase, merchantOf, rest, total } from './orders.ts'
import { dueTime } from './plans.ts'
import { deliverService } from './services.ts'
import {
  closeOrder,
  trade,
  type CouponType,
  type Income,
  type Order,
  type Parcel,
  type Source,
  type State,
} from './state.ts'

/** Who moves an order. The clock also acts for the operator's staff, which runs all shops without a merchant. */
export type Party = 'buyer' | 'merchant' | 'platform' | 'clock'

interface Move {
  from: State[]
  to: State
  by: Party[]
  /** The only source for which the move is possible. Without it, it is possible for all. */
  at?: Source
}

export type MoveName =
  | 'pay'
  | 'cancel'
  | 'expire'
  | 'ship'
  | 'use'
  | 'receive'
  | 'refund'
  | 'arrive'
  | 'fail'
  | 'takeBack'
  | 'deliver'
  | 'finish'

/** All moves of orders. */
const moves: Record<MoveName, Move> = {
  pay: { from: ['open'], to: 'paid', by: ['buyer'] },
  cancel: { from: ['open'], to: 'void', by: ['buyer'] },
  expire: { from: ['open'], to: 'void', by: ['clock'] },

  ship: { from: ['paid'], to: 'shipped', by: ['merchant', 'clock'], at: 'Z' },
  receive: { from: ['shipped'], to: 'received', by: ['buyer', 'clock'], at: 'Z' },
  use: { from: ['paid'], to: 'received', by: ['merchant', 'clock'], at: 'O' },
  refund: { from: ['paid', 'shipped', 'received'], to: 'refunded', by: ['merchant', 'clock'] },

  // What outside platforms report: delivered, cancelled, returned.
  arrive: { from: ['paid'], to: 'received', by: ['platform', 'clock'] },
  fail: { from: ['paid'], to: 'void', by: ['platform'] },
  takeBack: { from: ['paid', 'received'], to: 'refunded', by: ['platform'] },

  /** Services are delivered as soon as they are paid. */
  deliver: { from: ['paid'], to: 'received', by: ['clock'] },
  finish: { from: ['received'], to: 'done', by: ['clock'] },
}

/** The name of the bill if balance or points pay for an order. */
const deductionNames: Partial<Record<Source, string>> = { Z: '商品抵扣', O: 'o2o商品抵扣', D: '线下商品抵扣' }

const deduction = ({ source, title }: Order) => deductionNames[source] ?? `购买${title}`

/** Takes the pieces of an order off the shelf. A negative `count` puts them back. */
function moveStock(office: Office, order: Order, count: number) {
  const goods = goodsOfOrder(office, order)
  if (goods) sell(office, goods, choiceIn(goods, order.choice), count)
}

/** Takes goods, balance, points and coupon for an order. The caller has checked that there is enough. */
export function takeFor(office: Office, order: Order) {
  const { id, uid, count, sum, holding } = order
  const entry = { name: deduction(order), about: { order: id } }
  moveStock(office, order, count)
  if (sum.balance) book(office, { uid }, { purse: 'money', amount: -sum.balance, ...entry })
  if (sum.points) book(office, { uid }, { purse: 'points', amount: -sum.points, ...entry })
  const coupon = trade(office).holdings.find((one) => one.id === holding)
  if (coupon) coupon.order = id
}

/** Gives back everything that the buyer has paid, and the coupon. */
function giveBack(office: Office, order: Order) {
  const { id, uid, sum, holding, payment } = order
  const entry = { name: `${deduction(order)}返还`, about: { order: id, isReturn: 1 } }
  if (sum.balance) book(office, { uid }, { purse: 'money', amount: sum.balance, ...entry })
  if (sum.points) book(office, { uid }, { purse: 'points', amount: sum.points, ...entry })
  const coupon = trade(office).holdings.find((one) => one.id === holding)
  if (coupon) delete coupon.order
  if (payment) refundPayment(office, payment, rest(sum))
}

/** The name of the bill for each kind of income. */
const incomeNames: Record<Income['kind'], string> = {
  own: '订单返利',
  team: '团队收益',
  peer: '平级收益',
  equity: '股权收益',
  live: '直播收益',
  shop: '小店收益',
}

/** The cost of an order for the shop, in cents: the operator's fee, and the parts of the anchor and of the small shop. */
export function commissionOf({ fee = 0, incomes }: Order): number {
  const sellers = incomes.filter(({ kind }) => kind === 'live' || kind === 'shop')
  return fee + sellers.reduce((all, { amount }) => all + amount, 0)
}

/** Who bears the cost of a coupon. */
const couponPayers: Record<CouponType, 'shop' | 'operator'> = { 1: 'shop', 2: 'shop', 3: 'operator' }

/** The shop's income from an order, in cents. */
export function takingsOf(order: Order): number {
  const { sum, couponType } = order
  const isGift = couponType && couponPayers[couponType] === 'operator'
  return total(sum) - (isGift ? 0 : sum.coupon) - commissionOf(order)
}

function payOut(office: Office, order: Order) {
  const about = { order: order.id }
  for (const { uid, kind, amount } of order.incomes)
    book(office, { uid }, { purse: 'money', amount, name: incomeNames[kind], about })
  const { uid, subsidy, sharePoints } = order
  if (subsidy?.kind === 'refund')
    book(office, { uid }, { purse: 'money', amount: subsidy.amount, name: '0元购返款', about })
  if (sharePoints) book(office, { uid }, { purse: 'points', amount: sharePoints, name: '分享赚', about })
  const merchant = merchantOf(office, order)
  if (merchant) book(office, merchant, { purse: 'shop', amount: takingsOf(order), name: '订单收入', about })
}

function afterPayment(office: Office, order: Order) {
  const { uid, voucher, service } = order
  if (service) {
    if (!deliverService(office, order)) {
      move(office, order, 'refund', 'clock')
      return false
    }
    move(office, order, 'deliver', 'clock')
    move(office, order, 'finish', 'clock')
  }
  if (voucher) {
    voucher.code = String(randomInt(1e11, 1e12))
    voucher.until = office.seconds() + daysToUse(office, order) * day
  }
  const buyer = userByUid(office, uid)
  if (buyer) rise(office, buyer, goodsOfOrder(office, order)?.grants ?? 0)
}

/** What else happens when an order comes to a state. `false` means that the order has already left the state again. */
const effects: Partial<Record<State, (office: Office, order: Order, before: State) => void | false>> = {
  paid: afterPayment,
  shipped(office, order) {
    order.parcel = { courier: '顺丰速运', number: `SF${order.part}`, sent: office.seconds() }
  },
  received(_, { voucher, count }) {
    if (voucher) voucher.used = count
  },
  void(office, order) {
    moveStock(office, order, -order.count)
    giveBack(office, order)
  },
  refunded(office, order, before) {
    // The goods are back if they were never sent, or if the buyer has returned them.
    const { kind = 'refund' } = caseOf(office, order) ?? {}
    if (before === 'paid' || kind !== 'refund') moveStock(office, order, -order.count)
    giveBack(office, order)
  },
  done: payOut,
}

const outdated = '订单状态已更新，请刷新后重试'

/** Moves an order. If that isn't possible, it changes nothing and returns the reason. */
export function move(office: Office, order: Order, name: MoveName, by: Party): string | undefined {
  const { from, to, by: parties, at = order.source } = moves[name]
  if (!from.includes(order.state) || !parties.includes(by) || at !== order.source) return outdated
  if (name !== 'refund' && hasOpenCase(office, order)) return '订单售后处理中'

  const before = order.state
  order.state = to
  order.since[to] = office.seconds()
  order.due = dueTime(office, order)
  if (effects[to]?.(office, order, before) !== false) tellState(office, order, to)
  closeOrder(order)
}

/** Sends an order off for its merchant. Returns the reason if that isn't possible. */
export function ship(office: Office, order: Order, { courier, number }: Pick<Parcel, 'courier' | 'number'>) {
  const problem = move(office, order, 'ship', 'merchant')
  if (problem) return problem
  order.parcel = { courier, number, sent: office.seconds() }
}
