import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { allUsers } from '../accounts/users.ts'
import { dice, type Dice } from '../core/random.ts'
import { couponsFor } from '../wares/coupon-book.ts'
import { holdingsOf, isGoodFor, takeCoupon } from './holdings.ts'
import { openingGoods } from '../wares/shelves.ts'
import { choiceText, type MallGoods } from '../wares/goods.ts'
import { stockOf } from '../wares/stock.ts'
import type { SignUp } from '../marketing/clock-in/challenge.ts'
import { sum } from '../money.ts'
import { Office } from '../office.ts'
import { pay, received } from '../partners/payment.ts'
import '../past/index.ts'
import { balance } from './books.ts'
import { step, type StepName } from './cases.ts'
import { payAtCounter } from './counter.ts'
import { move, takingsOf, type MoveName } from './moves.ts'
import { caseOf, goodsOfOrder, isOpen, isValid, merchantOf, rest } from './orders.ts'
import { preparePayment } from './pay.ts'
import { place } from './place.ts'
import { openCase } from './requests.ts'
import { callService } from './customer-service.ts'
import { trade, type Order, type Purse } from './state.ts'
import { withdraw } from './withdrawals.ts'

const hour = 60 * 60_000
/** A few goods only, so that stock, limits and coupons run out. */
const shelf = [
  ...openingGoods.Z.filter(({ store }) => store.id === '601'),
  ...openingGoods.Z.filter(({ quota }) => quota).slice(0, 12),
  ...openingGoods.O.filter(({ store }) => store.id === '701'),
]
const attrsOf = ({ variants }: MallGoods) => (variants.length ? variants.map(({ attr }) => attr) : [[]])

/** The amount in one kind of purse of all members and merchants together, in cents or points. */
const inPurses = (office: Office, purse: Purse) => sum(allUsers(office).map((user) => balance(office, user, purse)))

/** The money that the operator holds for an order, or has earned with it, in cents. */
function kept(office: Office, order: Order): number {
  const { state, sum: cost, incomes } = order
  if (!isValid(order)) return 0
  const paid = (state === 'open' ? 0 : rest(cost)) + cost.balance
  if (state !== 'done') return paid
  return paid - sum(incomes.map(({ amount }) => amount)) - (merchantOf(office, order) ? takingsOf(order) : 0)
}

/** The variant whose pieces an order has taken off the shelf. `undefined` if all are back. */
function choiceOut(office: Office, order: Order): string | undefined {
  const found = caseOf(office, order)
  if (found?.kind === 'exchange' && found.state === 'returned') return
  if (found?.kind === 'exchange' && (found.state === 'resent' || found.state === 'done')) return found.wanted
  // Goods that were refunded without a return don't come back.
  const isLost = order.state === 'refunded' && found?.kind === 'refund' && order.since.shipped
  return isValid(order) || isLost ? order.choice : undefined
}

/** The number of pieces of each variant, on the shelf and in orders together. */
function piecesEver(office: Office): number[] {
  const out = new Map<string, number>()
  for (const order of trade(office).orders) {
    const choice = order.store && choiceOut(office, order)
    const key = `${order.goodsId} ${choice}`
    if (choice !== undefined) out.set(key, (out.get(key) ?? 0) + order.count)
  }
  const piecesOf = (goods: MallGoods, attr: string[]) =>
    stockOf(office, goods, attr) + (out.get(`${goods.id} ${choiceText(goods, attr)}`) ?? 0)
  return shelf.flatMap((goods) => attrsOf(goods).map((attr) => piecesOf(goods, attr)))
}

const moves: MoveName[] = ['cancel', 'ship', 'receive', 'use']
const steps: StepName[] = ['agree', 'refuse', 'send', 'takeBack', 'resend', 'refund', 'accept', 'withdraw']

/** A random action of a random user. It may be refused. */
function actAtRandom(office: Office, roll: Dice) {
  const buyer = roll.pick(allUsers(office).slice(1, 7))
  const { orders, cases } = trade(office)
  const order = orders[orders.length - 1 - roll.between(0, Math.min(orders.length - 1, 15))]

  const buy = () => {
    const receiver = { name: buyer.username, mobile: buyer.mobile, address: '新疆乌鲁木齐市' }
    const letter = roll.pick(['Z', 'Z', 'O'])
    const requests = roll
      .some(
        shelf.filter((goods) => goods.letter === letter),
        roll.between(1, 2),
      )
      .map((goods) => ({
        goods,
        attr: roll.pick(attrsOf(goods)),
        count: roll.between(1, 2),
        holding: holdingsOf(office, buyer).find((one) => isGoodFor(office, one, goods))?.id,
      }))
    const placed = [{ receiver, balance: true, points: true }, { receiver, points: true }, { receiver }].reduce<
      Order[] | string
    >((done, terms) => (Array.isArray(done) ? done : place(office, buyer, requests, terms)), '')
    const payment = Array.isArray(placed) && roll.chance(0.8) && preparePayment(office, placed, 'alipay')
    if (payment) pay(office, payment.alipay)
  }
  const payTwice = () => {
    const payments = (['wechat', 'alipay'] as const).map((means) => preparePayment(office, [order], means))
    if (roll.chance(0.3)) office.advance(hour)
    for (const payment of payments) if (payment) pay(office, payment.alipay)
  }
  const moveOrder = () => {
    const name = roll.pick(moves)
    for (const by of ['buyer', 'merchant'] as const) move(office, order, name, by)
  }
  const complain = () => {
    const arrived = orders.findLast((one) => one.state === 'received' && one.source === 'Z' && !caseOf(office, one))
    const about = (roll.chance(0.7) && arrived) || order
    const goods = goodsOfOrder(office, about)
    const wanted = goods?.variants.length ? choiceText(goods, roll.pick(goods.variants).attr) : ''
    const kind = roll.pick(['refund', 'return', 'exchange'] as const)
    openCase(office, about, { kind, reason: '质量问题', explanation: '', pictures: [], wanted })
  }
  const moveCase = () => {
    const one = cases[cases.length - 1 - roll.between(0, Math.min(cases.length - 1, 6))]
    if (roll.chance(0.1)) callService(office, one, '请处理', [])
    else for (const name of roll.some(steps, 4)) step(office, one, name)
  }
  const payInShop = () => {
    const merchant = allUsers(office).find((user) => user.merchant)!
    const price = roll.between(500, 9000)
    const order = payAtCounter(office, buyer, merchant, { price, balance: price >> 1, points: roll.between(0, 50) })
    const payment = order && roll.chance(0.7) && preparePayment(office, [order], 'wechat')
    if (payment) pay(office, payment.alipay)
  }
  const takeCoupons = () => {
    const goods = roll.pick(shelf)
    for (const coupon of couponsFor(office, goods.store, [goods])) takeCoupon(office, buyer, coupon)
  }
  roll.pick([
    ...[buy, buy, buy, payTwice, complain, complain, moveCase, moveCase, moveCase, takeCoupons],
    ...[moveOrder, moveOrder, moveOrder, payInShop],
    () => office.advance(roll.skewed(1, 60) * hour),
    () => withdraw(office, buyer, 'money', roll.between(100, 5000)),
  ])()
}

/** The money that was received, but is in no purse, no order and no payout. It has to be 0. */
function missing(office: Office): number {
  const { orders, withdrawals } = trade(office)
  const paidOut = withdrawals.filter(({ state }) => state !== 'refused').map(({ amount }) => amount)
  const atShops = orders.filter(({ store }) => store)
  // Platforms pay the incomes of their orders.
  const byPlatforms = orders.filter(({ store, state }) => !store && state === 'done').flatMap(({ incomes }) => incomes)
  // The operator pays the rewards for new fans, and the income of coins.
  const rewards = trade(office).bills.filter(({ about }) => 'fan' in about || 'rise' in about)
  // In the morning challenge, members win money that others have paid.
  const risings = orders.filter(({ service, since }) => service?.name === 'clock-in' && since.paid)
  const played = risings.map(({ sum, service }) => sum.goods - ((service!.data as SignUp).prize ?? 0))
  const refunds = orders.flatMap(({ state, subsidy }) =>
    state === 'done' && subsidy?.kind === 'refund' ? subsidy : [],
  )
  const came = received(office) + sum([...byPlatforms, ...rewards, ...refunds].map(({ amount }) => amount))
  const purses = sum((['money', 'shop', 'coins'] as const).map((purse) => inPurses(office, purse)))
  return came - purses - sum(paidOut) - sum(played) - sum(atShops.map((order) => kept(office, order)))
}

const pointsEver = (office: Office) =>
  inPurses(office, 'points') + sum(trade(office).orders.map((order) => (isValid(order) ? order.sum.points : 0)))

// Deadlines depend on the hour. With a fixed time, each run makes the same actions.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 15, 10), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

it.each(['spring', 'summer', 'autumn', 'winter'])('neither makes nor loses money, points or goods: %s', (season) => {
  const office = new Office()
  const first = trade(office).orders.length
  const all = () => ({ missing: missing(office), points: pointsEver(office), pieces: piecesEver(office) })
  const atFirst = { ...all(), missing: 0 }
  const roll = dice(season)
  for (let turn = 0; turn < 400; turn++) {
    actAtRandom(office, roll)
    expect(all()).toEqual(atFirst)
  }

  const { orders, bills, holdings } = trade(office)
  expect(new Set(orders.slice(first).flatMap(({ since }) => Object.keys(since))).size).toBe(7)
  expect(bills.filter(({ left }) => left < 0)).toEqual([])
  for (const { sum: cost, fee = 0, incomes, store } of orders) {
    expect(rest(cost)).toBeGreaterThanOrEqual(0)
    const shared = sum(incomes.filter(({ kind }) => kind !== 'live' && kind !== 'shop').map(({ amount }) => amount))
    if (store) expect(shared).toBeLessThanOrEqual(fee)
  }
  // No coupon is used twice.
  const used = orders.filter(isValid).flatMap(({ holding }) => holding ?? [])
  expect(new Set(used).size).toBe(used.length)
  expect(holdings.filter(({ order }) => order)).toHaveLength(used.length)
  // Without further actions, all orders and cases end by themselves.
  office.advance(400 * 24 * hour)
  const ends = ['done', 'void', 'refunded']
  expect(orders.filter(({ state }) => !ends.includes(state))).toEqual([])
  expect(trade(office).cases.filter(isOpen)).toEqual([])
  expect(all()).toEqual(atFirst)
  expect(office.failures).toEqual([])
})
