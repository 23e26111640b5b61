import type { Office } from '../office.ts'
import { issuePayment, onPaid, refundPayment } from '../partners/payment.ts'
import { move } from './moves.ts'
import { findOrder, rest } from './orders.ts'
import type { Means, Order } from './state.ts'

/** The amount that is left to pay for several orders together, in cents. */
export const toPay = (orders: Order[]) => orders.reduce((all, { sum }) => all + rest(sum), 0)

/** Marks open orders as paid. Returns those that couldn't be paid. */
function markPaid(office: Office, orders: Order[], means: Means, payment?: string): Order[] {
  return orders.filter((order) => {
    if (order.state !== 'open') return true
    // Set first: a service that can't be delivered is refunded at once, by the same way.
    Object.assign(order, { means, payment })
    return move(office, order, 'pay', 'buyer') !== undefined
  })
}

const fromOutside = onPaid('orders', (office, { ids, means }: { ids: number[]; means: Means }, payment) => {
  const orders = ids.flatMap((id) => findOrder(office, id) ?? [])
  // The user may have paid twice, or after the order had expired.
  const late = toPay(markPaid(office, orders, means, payment))
  if (late) refundPayment(office, payment, late)
})

/** Pays orders for which nothing is left to pay. `false` if that isn't possible. */
export const payNothing = (office: Office, orders: Order[]) =>
  orders.length > 0 && toPay(orders) === 0 && markPaid(office, orders, 'balance').length === 0

/** Prepares a payment at a provider. `undefined` if these orders can't be paid there. */
export function preparePayment(office: Office, orders: Order[], means: Means) {
  const isOpen = orders.length > 0 && orders.every(({ state }) => state === 'open')
  if (!isOpen || toPay(orders) === 0) return
  const title = orders[0].title + (orders.length > 1 ? `等${orders.length}种商品` : '')
  const booking = fromOutside({ ids: orders.map(({ id }) => id), means })
  return issuePayment(office, { amountInCents: toPay(orders), title, booking })
}
