import type { User } from '../accounts/users.ts'
import { isWithin, type Period } from '../core/periods.ts'
import type { Office } from '../office.ts'
import { isValid } from './orders.ts'
import { trade, type Income, type Order } from './state.ts'

/** All incomes of a user from paid orders that weren't cancelled or refunded. */
export const incomesOf = (office: Office, { uid }: Pick<User, 'uid'>): { order: Order; income: Income }[] =>
  trade(office)
    .orders.filter((order) => order.state !== 'open' && isValid(order))
    .flatMap((order) => order.incomes.filter((income) => income.uid === uid).map((income) => ({ order, income })))

/** A user's income from the orders that were paid in a period, in cents: all of it, or one kind. */
export const expected = (office: Office, user: Pick<User, 'uid'>, period: Period = {}, kind?: Income['kind']) =>
  incomesOf(office, user)
    .filter(({ order, income }) => isWithin(order.since.paid, period) && (!kind || income.kind === kind))
    .reduce((sum, { income }) => sum + income.amount, 0)

/** The income of each user from the orders that were paid in a period, in cents, by uid. Users without income are missing. */
export function expectedByUser(office: Office, period: Period): Map<number, number> {
  const sums = new Map<number, number>()
  for (const order of trade(office).orders)
    if (order.state !== 'open' && isValid(order) && isWithin(order.since.paid, period))
      for (const { uid, amount } of order.incomes) sums.set(uid, (sums.get(uid) ?? 0) + amount)
  return sums
}
