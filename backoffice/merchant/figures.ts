/*
 * Computes a merchant's sales figures for three calls: the home page, the chart and the comparison
 * of shops. Each call loads the merchant's orders with `ordersAt`, picks those whose `since`
 * moments fall within a period, and adds up their amounts. Order amounts are in cents and go
 * through `sum`, which returns yuan. Nothing is stored here, so the figures follow from the
 * orders, goods and balance at the time of the call.
 */
import { levels } from '../accounts/levels.ts'
import { day, hour } from '../core/calendar.ts'
import { isWithin, periods, type Period } from '../core/periods.ts'
import { endpoints, forUser, ok, type UserCall } from '../endpoints.ts'
import { storeRecord } from '../wares/records.ts'
import { stockOfAll } from '../wares/stock.ts'
import { allGoodsIn, findStore, goodsIn } from '../wares/shelves.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { balance } from '../trade/books.ts'
import { commissionOf, takingsOf } from '../trade/moves.ts'
import { caseOf, isOpen, isValid, spent } from '../trade/orders.ts'
import type { Order, State } from '../trade/state.ts'
import { merchantAccount } from './account.ts'
import { ordersAt } from './orders.ts'

/**
 * Adds in cents and converts once at the end, so that fractions of a yuan don't pile up rounding
 * errors. An empty list gives 0.
 */
const sum = (orders: Order[], amount: (order: Order) => number) =>
  yuan(orders.reduce((all, order) => all + amount(order), 0))

/** The last seven days, today last. */
const week = (office: Office): Period[] =>
  [6, 5, 4, 3, 2, 1, 0].map((ago) => {
    // Counts back from the start of today: `ago` 6 gives the first of seven adjoining days, `ago`
    // 0 gives today up to the coming midnight.
    const from = periods(office).today.from - ago * day
    return { from, to: from + day }
  })

/**
 * The limit itself doesn't count as low: goods with 9 pieces are in `inventory`, goods with 10
 * aren't.
 */
const fewPieces = 10

function dashboard(call: UserCall) {
  const { office, user, fields } = call
  // Every value except 'o2o' means the mall, also a missing one.
  const isLocal = fields.shoptype === 'o2o'
  const orders = ordersAt(call, isLocal ? 'O' : 'Z')
  const store = findStore(office, isLocal ? user.merchant?.o2oStoreId : user.merchant?.mallStoreId)
  // Without a store the goods figures are 0 and `manage` is an empty text, but the call still
  // succeeds.
  const goods = store ? allGoodsIn(office, store) : []
  const onSale = store ? goodsIn(office, store).length : 0
  // Goes by the state that an order has now, whereas `ordersOn` goes by the day on which it
  // reached a state, whatever happened to it later.
  const count = (...states: State[]) => orders.filter(({ state }) => states.includes(state)).length
  const ordersOn = (state: State) =>
    week(office).map((period) => orders.filter(({ since }) => isWithin(since[state], period)))
  // The turnover of a day has everything that was paid on it, even if it was refunded later, as in the chart.
  const days = ordersOn('paid')
  // `commission` leaves out orders that are no longer valid, but `ycountData` keeps them, so the
  // two series can cover different orders. With 12 goods of which 9 are on sale, `soldout` is 3.
  return {
    shop_name: store?.name ?? '',
    adminuser: {
      id: user.merchant?.shopId,
      username: merchantAccount(user).username,
      money: yuan(balance(office, user, 'shop')).toFixed(2),
    },
    agentName: levels[user.grade].name,
    manage: store ? { ...storeRecord(call, store), status: user.merchant?.status === 1 ? 2 : 1 } : '',
    dfmoney: count('open'),
    dfcargo: count('paid'),
    yfcargo: count('shipped'),
    accomplish: count('received', 'done'),
    refund: orders.filter((order) => {
      // An order whose case is closed, or that has none, doesn't count as a refund.
      const one = caseOf(office, order)
      return one && isOpen(one)
    }).length,
    soldout: goods.length - onSale,
    putaway: onSale,
    inventory: goods.filter((one) => stockOfAll(office, one) < fewPieces).length,
    goods: goods.length,
    yycountData: ordersOn('open').map(({ length }) => length),
    ycountData: days.map((one) => sum(one, spent)),
    commission: days.map((one) => sum(one.filter(isValid), commissionOf)),
    sevenmoney: sum(days.flat(), spent),
  }
}

/** The shops of the chart, by the app's names. */
const sources: Record<string, 'Z' | 'O' | 'D'> = { O: 'O', M: 'Z', D: 'D' }

/** Divides the time between two moments into periods of the same length. */
const steps = (from: number, to: number, length: number): Period[] =>
  Array.from({ length: Math.ceil((to - from) / length) }, (_, index) => ({
    from: from + index * length,
    to: from + (index + 1) * length,
  }))

/** The hours or days of a chart, one for each label of its axis. */
function chartSteps(office: Office, time = 'today'): Period[] {
  const { today, yesterday, month, lastMonth } = periods(office)
  // The extra second matters at midnight: without it, today would have no length and `steps` no
  // periods, and `chart` couldn't read the first one. With it there is one.
  const now = office.seconds() + 1
  // `steps` rounds up, so the current hour or day is included whole: at 10:30 today has 11 hours.
  // 'thirty' is 29 full days and today.
  const known: Record<string, Period[]> = {
    today: steps(today.from, now, hour),
    yesterday: steps(yesterday.from, yesterday.to, hour),
    week: week(office),
    thirty: steps(today.from - 29 * day, now, day),
    month: steps(month.from, now, day),
    'last month': steps(lastMonth.from, lastMonth.to, day),
  }
  // An unknown name gives today's hours.
  return own(known, time) ?? known.today
}

/**
 * Counts a buyer with several orders once.
 */
const buyers = (orders: Order[]) => new Set(orders.map(({ uid }) => uid)).size

function chart(call: UserCall) {
  const { office, fields } = call
  const periodsShown = chartSteps(office, fields.time)
  // Reaches from the start of the first bar to the end of the last, so that summary and bars cover
  // the same time. This needs at least one period.
  const whole = { from: periodsShown[0].from, to: periodsShown.at(-1)!.to }
  const all = ordersAt(call, own(sources, fields.title) ?? 'Z')
  const placed = all.filter(({ since }) => isWithin(since.open, whole))
  const paid = all.filter(({ since }) => isWithin(since.paid, whole))
  const refunded = all.filter(({ since }) => isWithin(since.refunded, whole))
  // Goes by the time of the case, while `refunded` goes by the time of the refund. If a buyer
  // asked yesterday and got the money today, the order is in yesterday's `order_refund_num` but in
  // today's `order_refund_price`.
  const disputed = all.filter((order) => isWithin(caseOf(office, order)?.time, whole))
  const pieces = (orders: Order[]) => orders.reduce((sum, { count }) => sum + count, 0)
  // A buyer who pays in two periods counts in both bars, but only once in the summary, so the bars
  // can add up to more.
  const series = periodsShown.map((period) => paid.filter(({ since }) => isWithin(since.paid, period)))
  // `order_payment_unitprice` is the average for each buyer, not for each order: 30 yuan from two
  // buyers give 30 * 100 / 2 = 1500 cents, so 15 yuan. The check of `paid.length` prevents a
  // division by zero.
  return {
    summary: {
      order_renshu: buyers(placed),
      order_num: placed.length,
      order_goodsnum: pieces(placed),
      order_price: sum(placed, spent),
      order_effective_num: placed.filter(isValid).length,
      order_payment_renshu: buyers(paid),
      order_payment_num: paid.length,
      order_payment_goodsnum: pieces(paid),
      order_payment_price: sum(paid, spent),
      order_payment_unitprice: paid.length ? yuan(Math.round((sum(paid, spent) * 100) / buyers(paid))) : 0,
      order_refund_num: disputed.length,
      order_refund_price: sum(refunded, spent),
      order_price_deduction: sum(paid, (order) => order.sum.balance),
      order_score_deduction: sum(paid, (order) => order.sum.points),
    },
    barchart: {
      order_payment_price: series.map((one) => sum(one, spent)),
      order_payment_renshu: series.map(buyers),
      order_payment_num: series.map(({ length }) => length),
    },
  }
}

/**
 * The figures of a period. `num` orders were paid in it, and `earning` is the merchant's income from them. `account` is the
 * income from the orders that buyers received in it. Refunded orders bring no income.
 */
function takings(orders: Order[], period: Period) {
  // An order that was paid and later refunded stays in `num` but leaves `earning`, so the income
  // of a past day can still shrink.
  const reached = (state: State) => orders.filter(({ since }) => isWithin(since[state], period))
  const kept = (state: State) => sum(reached(state).filter(isValid), takingsOf)
  return { num: reached('paid').length, earning: kept('paid'), account: kept('received') }
}

export const merchantFigures = endpoints({
  'mall_tenants/statistical': forUser((call) => ok(dashboard(call))),
  'mall_merchant_order/getStatisticalChart': forUser((call) => ok(chart(call))),

  'mall_tenants/mallando2oanddown': forUser((call) => {
    const { office, user } = call
    const { today, yesterday, month, lastMonth } = periods(office)
    const shops = { mall: ordersAt(call, 'Z'), o2o: ordersAt(call, 'O'), down: ordersAt(call, 'D') }
    const inAll = (period: Period) => {
      // Drops `earning` for the counter, so that the app gets only `num` and `account` there.
      const { earning: _, ...down } = takings(shops.down, period)
      return { mall: takings(shops.mall, period), o2o: takings(shops.o2o, period), down }
    }
    // Payments at the counter aren't estimated: the merchant gets them at once.
    const estimate = (period: Period) => takings([...shops.mall, ...shops.o2o], period).earning
    return ok({
      money: yuan(balance(office, user, 'shop')),
      today_price: estimate(today),
      month_price: estimate(month),
      lastmonth_price: estimate(lastMonth),
      today: inAll(today),
      yesterday: inAll(yesterday),
      month: inAll(month),
      lastmonth: inAll(lastMonth),
    })
  }),
})
