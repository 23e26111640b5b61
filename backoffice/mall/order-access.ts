import type { UserCall } from '../endpoints.ts'
import type { Office } from '../office.ts'
import { caseOf, findOrder, isOpen, isReviewed, merchantOf } from '../trade/orders.ts'
import type { Order } from '../trade/state.ts'

/** The order with this id, when the caller bought it. */
export function boughtOrder({ office, user }: UserCall, id: string | undefined): Order | undefined {
  const order = findOrder(office, id)
  return order?.uid === user.uid ? order : undefined
}

/** The order with this id, when it came to the caller's shop. */
export function soldOrder({ office, user }: UserCall, id: string | undefined): Order | undefined {
  const order = findOrder(office, id)
  return order && merchantOf(office, order) === user ? order : undefined
}

/** The same for either side. Everybody else has no business with it: it tells where the buyer lives. */
export const ownOrder = (call: UserCall, id: string | undefined) => boughtOrder(call, id) ?? soldOrder(call, id)

/** Whether an order is as if its buyer had never complained: they haven't, or didn't get their money back. */
function isAsBefore(office: Office, order: Order): boolean {
  const found = caseOf(office, order)
  return !found || (found.kind === 'refund' && found.state === 'refused' && !isOpen(found))
}

/** Whether the buyer can say how it was: it came, nothing went back, and they haven't done so yet. */
export const awaitsReview = (office: Office, order: Order) =>
  (order.state === 'received' || order.state === 'done') && !isReviewed(office, order) && isAsBefore(office, order)
