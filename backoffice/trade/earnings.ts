import type { User } from '../accounts/users.ts'
import { isWithin, type Period } from '../core/periods.ts'
import type { Office } from '../office.ts'
import { isValid } from './orders.ts'
import { trade, type Income, type Order } from './state.ts'

/** Everything by which a user earns, as long as it isn't given up or returned. */
export const incomesOf = (office: Office, { uid }: Pick<User, 'uid'>): { order: Order; income: Income }[] =>
  trade(office)
    .orders.filter((order) => order.state !== 'open' && isValid(order))
    .flatMap((order) => order.incomes.filter((income) => income.uid === uid).map((income) => ({ order, income })))

/** What the orders that were paid in a period bring a user, in cents: all of it, or what is of one kind. */
export const expected = (office: Office, user: Pick<User, 'uid'>, period: Period = {}, kind?: Income['kind']) =>
  incomesOf(office, user)
    .filter(({ order, income }) => isWithin(order.since.paid, period) && (!kind || income.kind === kind))
    .reduce((sum, { income }) => sum + income.amount, 0)

/** The same of all users together, by their uid: those who get nothing aren't in it. */
export function expectedByUser(office: Office, period: Period): Map<number, number> {
  const sums = new Map<number, number>()
  for (const order of trade(office).orders)
    if (order.state !== 'open' && isValid(order) && isWithin(order.since.paid, period))
      for (const { uid, amount } of order.incomes) sums.set(uid, (sums.get(uid) ?? 0) + amount)
  return sums
}
