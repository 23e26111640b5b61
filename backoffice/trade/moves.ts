import { randomInt } from 'node:crypto'
import { rise } from '../accounts/grades.ts'
import { userByUid } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import type { Office } from '../office.ts'
import { refundPayment } from '../partners/payment.ts'
import { choiceIn } from '../wares/goods.ts'
import { sell } from '../wares/stock.ts'
import { book } from './books.ts'
import { tellOthers } from './happenings.ts'
import { caseOf, daysToUse, goodsIn, hasOpenCase, merchantOf, rest, total } from './orders.ts'
import { dueTime } from './plans.ts'
import { deliver } from './services.ts'
import { closeOrder, trade, type Income, type Order, type Parcel, type Source, type State } from './state.ts'

/** Who moves an order. The operator's staff runs the shops that no merchant runs; for them the clock moves. */
export type Party = 'buyer' | 'merchant' | 'platform' | 'clock'

interface Move {
  from: State[]
  to: State
  by: Party[]
  /** Where it can happen; everywhere when nothing is said. */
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

/** Everything that can happen to an order. */
const moves: Record<MoveName, Move> = {
  pay: { from: ['open'], to: 'paid', by: ['buyer'] },
  cancel: { from: ['open'], to: 'void', by: ['buyer'] },
  expire: { from: ['open'], to: 'void', by: ['clock'] },

  ship: { from: ['paid'], to: 'shipped', by: ['merchant', 'clock'], at: 'Z' },
  receive: { from: ['shipped'], to: 'received', by: ['buyer', 'clock'], at: 'Z' },
  use: { from: ['paid'], to: 'received', by: ['merchant', 'clock'], at: 'O' },
  refund: { from: ['paid', 'shipped', 'received'], to: 'refunded', by: ['merchant', 'clock'] },

  // What outside platforms tell: the goods came, the order was called off, the goods went back.
  arrive: { from: ['paid'], to: 'received', by: ['platform', 'clock'] },
  fail: { from: ['paid'], to: 'void', by: ['platform'] },
  takeBack: { from: ['paid', 'received'], to: 'refunded', by: ['platform'] },

  /** Where there are no goods, everything is there as soon as it is paid. */
  deliver: { from: ['paid'], to: 'received', by: ['clock'] },
  finish: { from: ['received'], to: 'done', by: ['clock'] },
}

/** What the members read when they pay from the balance or with points. */
const deductions: Partial<Record<Source, string>> = { Z: '商品抵扣', O: 'o2o商品抵扣', D: '线下商品抵扣' }

const deduction = ({ source, title }: Order) => deductions[source] ?? `购买${title}`

/** Moves the pieces of an order off the shelf, or back with a count below 0. */
function moveStock(office: Office, order: Order, count: number) {
  const goods = goodsIn(office, order)
  if (goods) sell(office, goods, choiceIn(goods, order.choice), count)
}

/** Takes what an order needs: goods, balance, points and the coupon. There must be enough of each. */
export function takeFor(office: Office, order: Order) {
  const { id, uid, count, sum, holding } = order
  const entry = { name: deduction(order), about: { order: id } }
  moveStock(office, order, count)
  if (sum.balance) book(office, { uid }, { purse: 'money', amount: -sum.balance, ...entry })
  if (sum.points) book(office, { uid }, { purse: 'points', amount: -sum.points, ...entry })
  const coupon = trade(office).holdings.find((one) => one.id === holding)
  if (coupon) coupon.order = id
}

/** Gives the buyer everything back that went into an order. */
function giveBack(office: Office, order: Order) {
  const { id, uid, sum, holding, payment } = order
  const entry = { name: `${deduction(order)}返还`, about: { order: id, isReturn: 1 } }
  if (sum.balance) book(office, { uid }, { purse: 'money', amount: sum.balance, ...entry })
  if (sum.points) book(office, { uid }, { purse: 'points', amount: sum.points, ...entry })
  const coupon = trade(office).holdings.find((one) => one.id === holding)
  if (coupon) delete coupon.order
  if (payment) refundPayment(office, payment, rest(sum))
}

/** What the members read when their part comes in. */
const incomeNames: Record<Income['kind'], string> = {
  own: '订单返利',
  team: '团队收益',
  peer: '平级收益',
  equity: '股权收益',
  live: '直播收益',
  shop: '小店收益',
}

/** What the shop pays for a buyer: the operator's fee, and what its sellers get. */
export function commissionOf({ fee = 0, incomes }: Order): number {
  const sellers = incomes.filter(({ kind }) => kind === 'live' || kind === 'shop')
  return fee + sellers.reduce((all, { amount }) => all + amount, 0)
}

/** What remains for the shop: all that it sold, less its coupon and the commission. */
export const takingsOf = (order: Order): number =>
  total(order.sum) - (order.couponType === 3 ? 0 : order.sum.coupon) - commissionOf(order)

function payOut(office: Office, order: Order) {
  const about = { order: order.id }
  for (const { uid, kind, amount } of order.incomes)
    book(office, { uid }, { purse: 'money', amount, name: incomeNames[kind], about })
  const { uid, subsidy } = order
  if (subsidy?.kind === 'refund')
    book(office, { uid }, { purse: 'money', amount: subsidy.amount, name: '0元购返款', about })
  const merchant = merchantOf(office, order)
  if (merchant) book(office, merchant, { purse: 'shop', amount: takingsOf(order), name: '订单收入', about })
}

function afterPayment(office: Office, order: Order) {
  const { uid, voucher, service } = order
  if (service) {
    if (!deliver(office, order)) {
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
  if (buyer) rise(office, buyer, goodsIn(office, order)?.grants ?? 0)
}

/** What comes with a new state. Says `false` when the order couldn't stay in it. */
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
    // Goods come back when they never left, or when the buyer sent them.
    const { kind = 'refund' } = caseOf(office, order) ?? {}
    if (before === 'paid' || kind !== 'refund') moveStock(office, order, -order.count)
    giveBack(office, order)
  },
  done: payOut,
}

const outdated = '订单状态已更新，请刷新后重试'

/** Moves an order. Returns why not when it can't, and then nothing has changed. */
export function move(office: Office, order: Order, name: MoveName, by: Party): string | undefined {
  const { from, to, by: parties, at = order.source } = moves[name]
  if (!from.includes(order.state) || !parties.includes(by) || at !== order.source) return outdated
  if (name !== 'refund' && hasOpenCase(office, order)) return '订单售后处理中'

  const before = order.state
  order.state = to
  order.since[to] = office.seconds()
  order.due = dueTime(office, order)
  if (effects[to]?.(office, order, before) !== false) tellOthers(office, order, to)
  closeOrder(order)
}

/** A merchant sends an order off. Returns why not when it can't go. */
export function ship(office: Office, order: Order, { courier, number }: Pick<Parcel, 'courier' | 'number'>) {
  const problem = move(office, order, 'ship', 'merchant')
  if (problem) return problem
  order.parcel = { courier, number, sent: office.seconds() }
}
