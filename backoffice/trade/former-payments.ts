import type { Office } from '../office.ts'
import type { Payment } from '../partners/payment.ts'
import { rest } from './orders.ts'
import { trade } from './state.ts'

/** What had been paid for orders before the first day, by the provider's number: it can still be given back. */
export function formerPayments(office: Office): Record<string, Payment> {
  const paid = trade(office).orders.flatMap(({ payment, title, sum, state, since }) => {
    if (!payment) return []
    const amountInCents = rest(sum)
    // The first refund of all asks for these payments, and is about to give one of them back.
    const refunded = state === 'refunded' && since.refunded! < office.seconds() ? amountInCents : 0
    const booking = { name: 'orders', data: null }
    return [[payment, { amountInCents, title, booking, state: 'paid', refunded, time: (since.paid ?? 0) * 1000 }]]
  })
  return Object.fromEntries(paid)
}
