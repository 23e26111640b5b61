/*
 * Ranks active users by the income expected from their orders. The incomes are computed for all
 * users at once and joined to the user list, where a user without any gets 0. The answer is a
 * pair: the top users with some income, and the caller's own record.
 */
import { allUsers, officialUid } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { day } from '../core/calendar.ts'
import { periods } from '../core/periods.ts'
import { endpoints, ok } from '../endpoints.ts'
import { price } from '../money.ts'
import { expectedByUser } from '../trade/earnings.ts'

const mostRanked = 50
const week = 7 * day

export const incomeRanking = endpoints({
  /** The users who earn most by the orders of today or of the last seven days, and the caller's own income. */
  'ran_king/index': ({ office, user, siteUrl, fields }) => {
    const { today } = periods(office)
    // The longer period starts exactly 168 hours ago, not at midnight, and ends with today.
    const period = fields.rankTime === '1' ? { from: office.seconds() - week, to: today.to } : today
    const incomes = expectedByUser(office, period)
    const all = allUsers(office)
      .filter(({ uid, state }) => uid !== officialUid && state === 'active')
      .map((one) => ({ one, income: incomes.get(one.uid) ?? 0 }))
    const record = ({ one, income }: (typeof all)[number]) => ({
      name: one.username,
      image: absolute(siteUrl, one.avatar),
      money: price(income),
    })
    // The caller's record stays even with an income of 0. The second list is empty if nobody is
    // signed in.
    return ok([
      all
        .filter(({ income }) => income)
        .sort((one, other) => other.income - one.income)
        .slice(0, mostRanked)
        .map(record),
      all.filter(({ one }) => one === user).map(record),
    ])
  },
})
