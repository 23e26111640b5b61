import { userByUid, type User } from '../accounts/users.ts'
import { platforms, type Letter } from '../goods/platforms.ts'
import { price, sum } from '../money.ts'
import type { Office } from '../office.ts'
import { isJourney } from '../rebate/orders.ts'
import { whenOrderIs } from '../trade/happenings.ts'
import { merchantOf, spent } from '../trade/orders.ts'
import { trade, type Order, type Source, type Withdrawal } from '../trade/state.ts'
import { whenDecided } from '../trade/withdrawals.ts'
import { valuesIn } from '../wares/goods.ts'
import { sendNotice, type MessageKind } from './inbox.ts'
import type { News } from './news.ts'

/* The messages about orders and withdrawals. They are made from the books, so that messages and figures always agree. */

/** A message whose texts are made only when somebody reads it. Most messages are only counted. */
interface BookMessage {
  time: number
  tell: () => { title: string; content: string; type?: string; extra?: string }
}

const otherSources: Partial<Record<Source, string>> = { R: '返利商城', Z: '自营商城', O: '本地门店', D: '线下收款' }

const sourceName = (source: Source) => otherSources[source] ?? platforms[source as Letter].name

const earned = ({ incomes }: Order, { uid }: User) =>
  sum(incomes.flatMap((income) => (income.uid === uid ? income.amount : [])))

/** The buyer's next action, after which the money of an order comes. */
function end(order: Order) {
  if (isJourney(order)) return '出行或入住'
  return order.voucher?.pickUp ? '到店使用' : '确认收货'
}

const states = ['paid', 'done'] as const
type Stage = (typeof states)[number]

const incomeTitles: Record<Stage, (money: string) => string> = {
  paid: (money) => `预估收益${money}元`,
  done: (money) => `收益${money}元已到账`,
}

/** The message to a user who earns by an order: one when the order is paid, and one when the money has come. */
function commission(order: Order, reader: User, state: Stage) {
  const { uid, title, since, number, source } = order
  const isOwn = uid === reader.uid
  const money = price(earned(order, reader))
  const what = `${isOwn ? '您购买的' : '您的粉丝购买了'}“${title}”`
  const orderType = `${sourceName(source)}订单`
  return {
    title: incomeTitles[state](money),
    ...(state === 'paid'
      ? { type: isOwn ? 'buy' : 'fanBuy', content: `${what}，${end(order)}后按时结算。` }
      : { type: isOwn ? 'downBuy' : 'downFanBuy', content: `${what}，收益已存入余额。` }),
    extra: JSON.stringify({ money, time: since.paid, orderId: number, orderType, orderPrice: price(spent(order)) }),
  }
}

const commissions = (office: Office, user: User) =>
  trade(office)
    .orders.filter(({ incomes }) => incomes.some(({ uid, amount }) => uid === user.uid && amount))
    .flatMap((order) =>
      states.flatMap((state): BookMessage | [] => {
        // A payment at a counter brings the money at once, so it has only one message.
        const time = order.source === 'D' && state === 'paid' ? undefined : order.since[state]
        return time ? { time, tell: () => commission(order, user, state) } : []
      }),
    )

function withdrawal({ state, amount, note }: Withdrawal) {
  const money = `${price(amount)}元`
  return state === 'paid'
    ? { type: 'withdraw', title: '提现到账', content: `${money}已转入您的支付宝账户，请注意查收。` }
    : { type: 'withdrawError', title: '提现失败', content: `${money}已退回余额。原因：${note}` }
}

const withdrawals = (office: Office, { uid }: User) =>
  trade(office)
    .withdrawals.filter((one) => one.uid === uid && one.purse === 'money' && one.state !== 'asked')
    .map((one): BookMessage => ({ time: one.decided ?? one.time, tell: () => withdrawal(one) }))

/** The names of the sources on the merchant's screens. */
const orderTypes: Partial<Record<Source, string>> = { Z: 'mall', O: 'o2o', D: 'down' }

/** The title of the message to a merchant when somebody has paid. */
function saleTitle({ source }: Order) {
  return source === 'D' ? '您收到一笔付款' : '您有一笔新订单'
}

function sale(office: Office, order: Order) {
  const { id, uid, source, title, choice, count, voucher } = order
  const buyer = userByUid(office, uid)?.username
  const chosen = valuesIn(choice)
  const bought = [title, chosen && `规格：${chosen}`, `数量：${count}件`]
  const lines = [...(source === 'D' ? [`付款人：${buyer}`] : bought), `订单金额：${price(spent(order))}元`]
  return {
    title: saleTitle(order),
    content: lines.filter(Boolean).join('\r\n'),
    extra: JSON.stringify({ orderType: orderTypes[source], is_goshop: voucher?.pickUp ? 1 : 0, orderid: id }),
  }
}

const salesAt =
  (source: Source) =>
  (office: Office, { merchant }: User) =>
    trade(office)
      .orders.filter((order) => order.source === source && order.since.paid && order.store)
      .filter(({ store }) => [merchant?.mallStoreId, merchant?.o2oStoreId].includes(store))
      .map((order): BookMessage => ({ time: order.since.paid!, tell: () => sale(office, order) }))

const findByKind: Partial<Record<MessageKind, (office: Office, user: User) => BookMessage[]>> = {
  3: commissions,
  4: withdrawals,
  5: salesAt('Z'),
  6: salesAt('O'),
  7: salesAt('D'),
}

export const messagesFromBooks = (office: Office, user: User, kind: MessageKind): News[] =>
  (findByKind[kind]?.(office, user) ?? []).map(({ time, tell }) => ({
    time,
    get title() {
      return tell().title
    },
    record: tell,
  }))

/** The kinds of a merchant's messages, by the source of the order. */
const saleKinds: Partial<Record<Source, MessageKind>> = { Z: 5, O: 6, D: 7 }

/** One notice for all orders that have changed at the same time. */
function incomeOf(orders: Order[], user: User, state: Stage) {
  if (orders.length === 1) return commission(orders[0], user, state)
  const money = price(sum(orders.map((order) => earned(order, user))))
  const what = `${orders.length}笔订单${state === 'paid' ? '已付款，将按时结算' : '已结算，收益已存入余额'}。`
  return { title: incomeTitles[state](money), content: what }
}

/** The notices that are sent at the end of this turn of the event loop. */
let pending: { office: Office; uid: number; state: Stage; orders: Order[] }[] = []

function sendPending() {
  const all = pending
  pending = []
  for (const { office, uid, state, orders } of all) {
    const user = userByUid(office, uid)
    if (!user) continue
    const { title, content } = incomeOf(orders, user, state)
    sendNotice(office, user, { kind: 3, title, content, audio: 'three' })
  }
}

/**
 * Notifies all users who earn by an order, when it is paid and when the money has come. Orders that change at the same time
 * make one notice for each user: the platforms settle the orders of a month in one night.
 */
function announceIncomes(office: Office, order: Order, state: Stage) {
  if (!pending.length) queueMicrotask(sendPending)
  for (const uid of new Set(order.incomes.flatMap(({ uid, amount }) => (amount ? uid : [])))) {
    const same = pending.find((one) => one.office === office && one.uid === uid && one.state === state)
    if (same) same.orders.push(order)
    else pending.push({ office, uid, state, orders: [order] })
  }
}

whenOrderIs('done', (office, order) => announceIncomes(office, order, 'done'))

whenOrderIs('paid', (office, order) => {
  // An order that is delivered at once is `done` already, and has its notice.
  if (order.state !== 'done') announceIncomes(office, order, 'paid')
  const merchant = merchantOf(office, order)
  const kind = saleKinds[order.source]
  if (merchant && kind)
    sendNotice(office, merchant, { kind, title: saleTitle(order), content: order.title, audio: 'five' })
})

/** Tells users that a withdrawal was paid out, or why it was refused. */
whenDecided((office, one) => {
  const user = one.purse === 'money' && userByUid(office, one.uid)
  if (!user) return
  const { title, content } = withdrawal(one)
  sendNotice(office, user, { kind: 4, title, content })
})
