import { absolute } from '../core/addresses.ts'
import { userByUid } from '../accounts/users.ts'
import { endpoints, forGuestsToo, forUser, ok, type UserCall } from '../endpoints.ts'
import { page, pageWithin } from '../core/paging.ts'
import { yuan } from '../money.ts'
import { own } from '../own.ts'
import { caseSummary } from '../trade/case-texts.ts'
import { caseOf, hasOpenCase, isValid, ordersOf } from '../trade/orders.ts'
import { trade, type Income, type Order, type State } from '../trade/state.ts'
import { awaitsReview } from './order-access.ts'
import { buyerRecord, expectedBy, orderRecord, statusOf } from './order-records.ts'
import { naming } from './settings.ts'

const sourceOf = (type: string | undefined) => (type === 'o2o' ? 'O' : 'Z')

type Filter = (order: Order, { office }: UserCall) => boolean

const stands =
  (...states: State[]): Filter =>
  ({ state }) =>
    states.includes(state)

const hasCase: Filter = (order, { office }) => caseOf(office, order) !== undefined

const unreviewed: Filter = (order, { office }) => awaitsReview(office, order)

const any: Filter = () => true

/** The buyer's lists of orders, by code. A code can mean different states in the mall and at local shops. */
const filters: Record<'Z' | 'O', Record<string, Filter>> = {
  Z: {
    all: any,
    payment: stands('open'),
    delivery: stands('paid'),
    complete: stands('shipped'),
    failure: unreviewed,
    refund: hasCase,
  },
  O: { all: any, payment: stands('open'), complete: stands('paid'), failure: unreviewed, refund: hasCase },
}

const bought = (call: UserCall, source: 'Z' | 'O', code = 'all') => {
  const isWanted = own(filters[source], code)
  return isWanted ? ordersOf(call.office, call.user).filter((one) => one.source === source && isWanted(one, call)) : []
}

/** Whether the buyer wants to return an order, or has done so. */
const isDisputed: Filter = (order, { office }) => order.state === 'refunded' || hasOpenCase(office, order)

const undisputed =
  (...states: State[]): Filter =>
  (order, call) =>
    stands(...states)(order, call) && !isDisputed(order, call)

/** The tabs of a promoter's order list, by code. */
const promotionFilters: Record<string, Filter> = {
  all: any,
  delivery: undisputed('paid', 'shipped', 'received'),
  failure: undisputed('done'),
  cancel: undisputed('void'),
  refund: isDisputed,
}

const isTeam = ({ kind }: Income) => kind === 'team' || kind === 'peer' || kind === 'equity'

/** The incomes that count in the list of a promoter: small shop, live room or team. */
function earnsBy({ type, isMyShop }: Record<string, string>) {
  if (isMyShop === '1') return ({ kind }: Income) => kind === 'shop'
  return type === 'live' ? ({ kind }: Income) => kind === 'live' : isTeam
}

function promoted(call: UserCall): Order[] {
  const { office, user, fields } = call
  const isWanted = own(promotionFilters, fields.orderStatus || 'all') ?? any
  const earns = earnsBy(fields)
  const words = (fields.keywords ?? '').trim()
  return trade(office)
    .orders.filter(
      (order) =>
        // Unpaid orders earn nothing.
        order.state !== 'open' &&
        (fields.type === 'live' || order.source === sourceOf(fields.type)) &&
        order.incomes.some((income) => income.uid === user.uid && earns(income)) &&
        isWanted(order, call) &&
        (order.number + order.title).includes(words),
    )
    .reverse()
}

/** Promoters see an order as "paid" until it is done. */
const promotionStatus = (order: Order) => (order.state === 'done' || order.state === 'void' ? statusOf(order) : 2)

function promotionRecord(call: UserCall, order: Order) {
  const buyer = userByUid(call.office, order.uid)
  // A user can earn twice by an order, as team leader and as anchor. Each list shows one part.
  const belongs = ({ kind }: Income) => (kind === 'live') === (call.fields.type === 'live')
  const incomes = isValid(order) ? order.incomes.filter(belongs) : []
  // With the setting 1, buyers aren't named at all.
  const isNamed = buyer && Number(naming(call.office).site_privacy) !== 1
  return {
    ...orderRecord(call, order),
    status: promotionStatus(order),
    refunds_status: isDisputed(order, call) ? caseSummary(call.office, order) || '退款成功' : '',
    expected: yuan(expectedBy({ incomes }, call.user.uid)),
    // Only buyer and shop may know the address.
    address: '',
    address_name: '',
    address_mobile: '',
    mark: '',
    verify_password: '',
    ...(isNamed && {
      avatar: absolute(call.siteUrl, buyer.avatar),
      user: { username: buyer.username, privacy_switch: buyer.privacy },
    }),
  }
}

export const orderLists = endpoints({
  mall_order: forUser((call) => {
    const { type, orderStatus } = call.fields
    return page(bought(call, sourceOf(type), orderStatus || 'all'), call.fields, 20, (order) =>
      buyerRecord(call, order),
    )
  }),

  'mall_order/index': forUser((call) =>
    pageWithin(promoted(call), call.fields, 10, (order) => promotionRecord(call, order)),
  ),

  'mall_order/mallOrderCount': forGuestsToo(({ user, ...call }) => {
    if (!user) return ok({})
    const counts = (['Z', 'O'] as const).flatMap((source) =>
      Object.keys(filters[source])
        .filter((code) => code !== 'all')
        .map((code) => [(source === 'O' ? 'o2o' : 'mall') + code, bought({ ...call, user }, source, code).length]),
    )
    return ok(Object.fromEntries(counts))
  }),
})
