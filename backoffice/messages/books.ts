import { userByUid, type User } from '../accounts/users.ts'
import { platforms, type Letter } from '../goods/platforms.ts'
import { price } from '../money.ts'
import type { Office } from '../office.ts'
import { whenOrderIs } from '../trade/happenings.ts'
import { merchantOf, spent, total } from '../trade/orders.ts'
import { trade, type Order, type Source, type Withdrawal } from '../trade/state.ts'
import { whenDecided } from '../trade/withdrawals.ts'
import { ring, type MessageKind } from './inbox.ts'
import type { News } from './news.ts'

/* What orders and withdrawals have to tell. It is read from the books, so messages and figures always agree. */

const otherSources: Partial<Record<Source, string>> = { R: '返利商城', Z: '自营商城', O: '本地门店', D: '线下收款' }

const sourceName = (source: Source) => otherSources[source] ?? platforms[source as Letter].name

/** What somebody reads who earns by an order: when it has been paid for, and when the money has come. */
function commission(
  { incomes, uid, title, since, part, source, sum, voucher }: Order,
  reader: User,
  state: 'paid' | 'done',
) {
  const cents = incomes.filter((income) => income.uid === reader.uid).reduce((all, { amount }) => all + amount, 0)
  if (!cents || !since[state]) return
  const isOwn = uid === reader.uid
  const money = price(cents)
  const what = `${isOwn ? '您购买的' : '您的粉丝购买了'}“${title}”`
  const settledBy = voucher?.pickUp ? '到店使用' : '确认收货'
  const orderType = `${sourceName(source)}订单`
  return {
    time: since[state],
    ...(state === 'paid'
      ? { title: `预估收益${money}元`, type: isOwn ? 'buy' : 'fanBuy', content: `${what}，${settledBy}后按时结算。` }
      : {
          title: `收益${money}元已到账`,
          type: isOwn ? 'downBuy' : 'downFanBuy',
          content: `${what}，收益已存入余额。`,
        }),
    extra: JSON.stringify({ money, time: since.paid, orderId: part, orderType, orderPrice: price(total(sum)) }),
  }
}

const states = ['paid', 'done'] as const

const commissions = (office: Office, user: User) =>
  trade(office).orders.flatMap((order) => states.flatMap((state) => commission(order, user, state) ?? []))

function withdrawal({ state, amount, note, time, decided = time }: Withdrawal) {
  const money = `${price(amount)}元`
  return state === 'paid'
    ? { time: decided, type: 'withdraw', title: '提现到账', content: `${money}已转入您的支付宝账户，请注意查收。` }
    : { time: decided, type: 'withdrawError', title: '提现失败', content: `${money}已退回余额。原因：${note}` }
}

const withdrawals = (office: Office, { uid }: User) =>
  trade(office)
    .withdrawals.filter((one) => one.uid === uid && one.purse === 'money' && one.state !== 'asked')
    .map(withdrawal)

/** The words by which the merchant's screens name where something was bought. */
const orderTypes: Partial<Record<Source, string>> = { Z: 'mall', O: 'o2o', D: 'down' }

/** What a merchant reads when somebody has paid. */
function saleTitle({ source }: Order) {
  return source === 'D' ? '您收到一笔付款' : '您有一笔新订单'
}

function sale(office: Office, order: Order) {
  const { id, uid, source, title, choice, count, voucher, since } = order
  const buyer = userByUid(office, uid)?.username
  // "规格:100g;" stands for the chosen value alone.
  const chosen = choice.replace(/[^;:]*:([^;]*);/g, '$1 ').trim()
  const bought = [title, chosen && `规格：${chosen}`, `数量：${count}件`]
  const lines = [...(source === 'D' ? [`付款人：${buyer}`] : bought), `订单金额：${price(spent(order))}元`]
  return {
    time: since.paid!,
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
      .map((order) => sale(office, order))

type Told = { time: number; title: string } & Record<string, unknown>

const told: Partial<Record<MessageKind, (office: Office, user: User) => Told[]>> = {
  3: commissions,
  4: withdrawals,
  5: salesAt('Z'),
  6: salesAt('O'),
  7: salesAt('D'),
}

export const toldByBooks = (office: Office, user: User, kind: MessageKind): News[] =>
  (told[kind]?.(office, user) ?? []).map(({ time, ...record }) => ({ time, title: record.title, record: () => record }))

/** The kinds of a merchant's messages, by where somebody bought. */
const shopKinds: Partial<Record<Source, MessageKind>> = { Z: 5, O: 6, D: 7 }

/** Lets the phones ring of all who get something out of an order: when it has been paid for, and when the money has come. */
function announceIncomes(office: Office, order: Order, state: 'paid' | 'done') {
  for (const uid of new Set(order.incomes.map((income) => income.uid))) {
    const user = userByUid(office, uid)
    const news = user && commission(order, user, state)
    if (news) ring(office, user, { kind: 3, title: news.title, content: news.content, audio: 'three' })
  }
}

whenOrderIs('done', (office, order) => announceIncomes(office, order, 'done'))

whenOrderIs('paid', (office, order) => {
  // What is delivered at once has brought its money by now.
  if (order.state !== 'done') announceIncomes(office, order, 'paid')
  const merchant = merchantOf(office, order)
  const kind = shopKinds[order.source]
  if (merchant && kind) ring(office, merchant, { kind, title: saleTitle(order), content: order.title, audio: 'five' })
})

/** Whoever has asked for their money hears that it has come, or why not. */
whenDecided((office, one) => {
  const user = one.purse === 'money' && userByUid(office, one.uid)
  if (!user) return
  const { title, content } = withdrawal(one)
  ring(office, user, { kind: 4, title, content })
})
