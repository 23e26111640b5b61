import type { UserCall } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { caseOf, findOrder, isOpen, isReviewed, merchantOf } from '../trade/orders.ts'
import type { Order } from '../trade/state.ts'

/** The order with this id, if the caller has bought it. */
export function boughtOrder({ office, user }: UserCall, id: string | undefined): Order | undefined {
  const order = findOrder(office, id)
  return order?.uid === user.uid ? order : undefined
}

/** The order with this id, if the caller's shop has sold it. */
export function soldOrder({ office, user }: UserCall, id: string | undefined): Order | undefined {
  const order = findOrder(office, id)
  return order && merchantOf(office, order) === user ? order : undefined
}

/** The order with this id, for its buyer and its merchant. Others must not read it, because it has the buyer's address. */
export const ownOrder = (call: UserCall, id: string | undefined) => boughtOrder(call, id) ?? soldOrder(call, id)

/** Whether the buyer has kept the goods: there was no case, or the refund was refused. */
function hasKeptGoods(office: Office, order: Order): boolean {
  const found = caseOf(office, order)
  return !found || (found.kind === 'refund' && found.state === 'refused' && !isOpen(found))
}

/** Whether the buyer can review an order. */
export const awaitsReview = (office: Office, order: Order) =>
  (order.state === 'received' || order.state === 'done') && !isReviewed(office, order) && hasKeptGoods(office, order)
