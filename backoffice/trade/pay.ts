import type { Office } from '../office.ts'
import { issuePayment, onPaid, refundPayment } from '../partners/payment.ts'
import { move } from './moves.ts'
import { findOrder, rest } from './orders.ts'
import type { Means, Order } from './state.ts'

/** What several orders cost together, as far as it comes from outside. */
export const toPay = (orders: Order[]) => orders.reduce((all, { sum }) => all + rest(sum), 0)

/** Books orders as paid, as far as they can still be. Returns the others. */
function paid(office: Office, orders: Order[], means: Means, payment?: string): Order[] {
  return orders.filter((order) => {
    if (order.state !== 'open') return true
    // What can't be delivered goes back at once, and has to know on which way it came.
    Object.assign(order, { means, payment })
    return move(office, order, 'pay', 'buyer') !== undefined
  })
}

const fromOutside = onPaid('orders', (office, { ids, means }: { ids: number[]; means: Means }, payment) => {
  const orders = ids.flatMap((id) => findOrder(office, id) ?? [])
  // Somebody can pay twice, or pay what has expired meanwhile.
  const late = toPay(paid(office, orders, means, payment))
  if (late) refundPayment(office, payment, late)
})

/** Pays orders that need nothing from outside. Returns whether they are paid. */
export const payNothing = (office: Office, orders: Order[]) =>
  orders.length > 0 && toPay(orders) === 0 && paid(office, orders, 'balance').length === 0

/** Prepares the payment of orders at a provider; nothing when they can't be paid so. */
export function preparePayment(office: Office, orders: Order[], means: Means) {
  const isOpen = orders.length > 0 && orders.every(({ state }) => state === 'open')
  if (!isOpen || toPay(orders) === 0) return
  const title = orders[0].title + (orders.length > 1 ? `等${orders.length}种商品` : '')
  const booking = fromOutside({ ids: orders.map(({ id }) => id), means })
  return issuePayment(office, { amountInCents: toPay(orders), title, booking })
}
