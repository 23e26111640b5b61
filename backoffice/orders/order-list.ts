import { hidesOrders, userByUid } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { chosenDays, isWithin, periodNamed, type Period } from '../core/periods.ts'
import { endpoints, forUser, type UserCall } from '../endpoints.ts'
import { pageWithin } from '../core/paging.ts'
import { platforms } from '../goods/platforms.ts'
import { pictureAddress } from '../goods/records.ts'
import { naming } from '../mall/settings.ts'
import { yuan } from '../money.ts'
import { own } from '../own.ts'
import { shopFields } from '../rebate/orders.ts'
import { isValid, spent } from '../trade/orders.ts'
import { isFrom, sources } from '../trade/sources.ts'
import { trade, type Order, type Source, type State } from '../trade/state.ts'

/** The tabs of the list, with the states that each shows. Unpaid orders aren't listed. */
const tabs: Record<string, State[]> = {
  all: ['paid', 'shipped', 'received', 'done', 'void', 'refunded'],
  payment: ['paid', 'shipped', 'received'],
  complete: ['done'],
  failure: ['void'],
  refund: ['refunded'],
}

const words: Record<State, string> = {
  open: '待付款',
  paid: '已付款',
  shipped: '已付款',
  received: '已收货',
  done: '已完成',
  void: '已失效',
  refunded: '维权退款',
}

/** The period that a call names, limited to its two dates if it has them. */
function wantedPeriod({ office, fields }: UserCall): Period {
  const { from = 0, to = Infinity } = periodNamed(office, fields.time)
  const days = chosenDays(fields.customTime)
  return { from: Math.max(from, days.from), to: Math.min(to, days.to) }
}

/** A user's income from an order: as its buyer or, with `isTeam`, from the purchase of another user. */
const earnedBy = ({ incomes }: Order, user: { uid: number }, isTeam: boolean) =>
  incomes.filter(({ uid, kind }) => uid === user.uid && (kind === 'own') !== isTeam)

/** Whether the list shows orders of a source. `all` means the outside platforms: the operator's own shops have other lists. */
const isWanted = (source: Source, code = 'all') => (code === 'all' ? source in platforms : isFrom(source, code))

function ordersFor(call: UserCall): Order[] {
  const { office, user, fields } = call
  const isTeam = fields.status === '1'
  const period = wantedPeriod(call)
  const states = own(tabs, fields.orderStatus) ?? tabs.all
  const words = (fields.keywords ?? '').trim()
  return trade(office)
    .orders.filter(
      (order) =>
        (isTeam ? earnedBy(order, user, true).length > 0 : order.uid === user.uid) &&
        states.includes(order.state) &&
        isWanted(order.source, fields.type || undefined) &&
        isWithin(order.since.open, period) &&
        (order.number + order.title).includes(words),
    )
    .reverse()
}

function record({ office, user, siteUrl, fields }: UserCall, order: Order) {
  const isTeam = fields.status === '1'
  const buyer = userByUid(office, order.uid)!
  const isHidden = isTeam && (Number(naming(office).site_privacy) === 1 || hidesOrders(buyer, order.source))
  // A returned order earns nothing.
  const incomes = isValid(order) ? earnedBy(order, user, isTeam) : []
  const { state, since } = order
  return {
    id: order.id,
    order_status: words[state],
    create_time: since.open,
    earning_time: since.done ?? 0,
    rightsrefund_create_time: since.refunded ?? 0,
    rightsrefund_earning_time: since.refunded ?? 0,
    img: pictureAddress({ siteUrl }, order.picture),
    title: order.title,
    shop_type: sources[order.source].name,
    goods_id: order.goodsId,
    pay_price: yuan(spent(order)),
    goods_number: order.count,
    expected: yuan(incomes.reduce((sum, { amount }) => sum + amount, 0)),
    goods_order: order.number,
    // The app shows an order without a buyer as anonymous. `null` also replaces a name that an open page shows.
    user: isHidden ? null : { username: buyer.username, avatar: absolute(siteUrl, buyer.avatar) },
    ...(order.source === 'R' && shopFields(order)),
  }
}

export const orderList = endpoints({
  /** The user's own orders or, with `status` 1, the orders of others by which the user earns. */
  'order_record/index': forUser((call) =>
    pageWithin(ordersFor(call), call.fields, 20, (order) => record(call, order), 'list'),
  ),
})
