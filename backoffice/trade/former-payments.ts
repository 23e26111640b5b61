import type { Office } from '../office.ts'
import type { Payment } from '../partners/payment.ts'
import { rest } from './orders.ts'
import { trade } from './state.ts'

/** What had been paid for orders before the first day, by the provider's number: it can still be given back. */
export function formerPayments(office: Office): Record<string, Payment> {
  const paid = trade(office).orders.flatMap(({ payment, title, sum, since }) => {
    if (!payment) return []
    const booking = { name: 'orders', data: null }
    return [[payment, { amountInCents: rest(sum), title, booking, state: 'paid', time: (since.paid ?? 0) * 1000 }]]
  })
  return Object.fromEntries(paid)
}
