import { isWithin, periodNamed, periods, type Period } from '../core/periods.ts'
import { endpoints, forUser, ok, type UserCall } from '../endpoints.ts'
import { price, yuan } from '../money.ts'
import { balance } from '../trade/books.ts'
import { expected, incomesOf } from '../trade/earnings.ts'
import { isFrom, sources } from '../trade/sources.ts'
import type { Income, Order } from '../trade/state.ts'

type Entry = { order: Order; income: Income }

const periodIn = ({ office, fields }: UserCall): Period => periodNamed(office, fields.time || 'today')

const sum = (entries: Entry[]) => yuan(entries.reduce((all, { income }) => all + income.amount, 0))

/** Whether a user earns by their own purchase or sale. The rest comes from the team. */
const isOwn = ({ income }: Entry) => ['own', 'shop', 'live'].includes(income.kind)

/**
 * The number of orders paid in a period, the income that they will bring, and the income from orders received in it.
 */
function figures(entries: Entry[], period: Period) {
  const paid = entries.filter(({ order }) => isWithin(order.since.paid, period))
  return {
    total: new Set(paid.map(({ order }) => order)).size,
    expected: sum(paid),
    account: sum(entries.filter(({ order }) => isWithin(order.since.received, period))),
  }
}

/** The figures of all platforms together, and of each one that has any. */
function byPlatform(entries: Entry[], period: Period) {
  const codes = [...new Set(Object.values(sources).map(({ code }) => code))]
  const platforms = codes.flatMap((code) => {
    const found = figures(
      entries.filter(({ order }) => isFrom(order.source, code)),
      period,
    )
    return found.total || found.account ? [[code, found]] : []
  })
  return { all: figures(entries, period), ...Object.fromEntries(platforms) }
}

/** The three kinds of team income. The app reads them from these fields. */
const byKind = (entries: Entry[], period: Period) => {
  const settled = entries.filter(({ order }) => isWithin(order.since.received, period))
  const of = (kind: Income['kind']) => sum(settled.filter(({ income }) => income.kind === kind))
  return { today_estimate: of('team'), month_estimate: of('peer'), lastmonth_estimate: of('equity') }
}

/** The user's income. For the tab of their own orders (`earningType` 0) it counts only those. */
const headline = forUser(({ office, user, fields }) => {
  const own = incomesOf(office, user).filter(isOwn)
  const estimate = (name: string) => {
    const period = periodNamed(office, name)
    return fields.earningType === '0' ? figures(own, period).expected : yuan(expected(office, user, period))
  }
  return ok({
    money: yuan(balance(office, user)),
    today_estimate: estimate('today'),
    month_estimate: estimate('month'),
    lastmonth_estimate: estimate('lastmonth'),
    today_perLists: byPlatform(own, periodNamed(office, 'today')),
    prompt: '过了售后期的订单才会结算，收益自动存入余额。',
  })
})

const teamHeadline = forUser(({ office, user }) => {
  const team = incomesOf(office, user).filter((entry) => !isOwn(entry))
  return ok({
    money: yuan(balance(office, user)),
    ...byKind(team, {}),
    today_perLists: byPlatform(team, periodNamed(office, 'today')),
  })
})

export const reports = endpoints({
  'user/userEstimate': forUser(({ office, user }) => {
    const { today, month, lastMonth } = periods(office)
    return ok({
      today: price(expected(office, user, today)),
      month: price(expected(office, user, month)),
      lastMonth: price(expected(office, user, lastMonth)),
      all: price(expected(office, user)),
    })
  }),

  /** The codes of the platforms that a report can show. The app has one page for each list. */
  'performance/getType': () =>
    ok([
      ['all', 'tao', 'jd', 'pdd', 'vip', 'mgj', 'sn', 'dm'],
      ['mall', 'o2o', 'down'],
    ]),

  'performance/index': headline,
  /** The app has one call for each of two kinds of agents. The reply is the same. */
  'performance/index2': teamHeadline,
  'performance/index3': teamHeadline,

  'performance/incomeStatement': forUser((call) => {
    const code = call.fields.apitype || 'all'
    const entries = incomesOf(call.office, call.user).filter(({ order }) => isFrom(order.source, code))
    const period = periodIn(call)
    const team = entries.filter((entry) => !isOwn(entry))
    return ok({
      my: figures(entries.filter(isOwn), period),
      team: figures(team, period),
      Operator: byKind(team, period),
    })
  }),

  'performance/perLists': forUser((call) => {
    const isTeam = call.fields.earningType === '1'
    return ok(
      byPlatform(
        incomesOf(call.office, call.user).filter((entry) => isOwn(entry) !== isTeam),
        periodIn(call),
      ),
    )
  }),
})
