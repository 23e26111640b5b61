import { readFormerPayments, type Payment } from '../partners/payment.ts'
import { rest } from '../trade/orders.ts'
import { trade } from '../trade/state.ts'

readFormerPayments((office) => {
  const paid = trade(office).orders.flatMap(({ payment, title, sum, since }): [string, Payment][] => {
    if (!payment) return []
    const booking = { name: 'orders', data: null }
    return [[payment, { amountInCents: rest(sum), title, booking, state: 'paid', time: (since.paid ?? 0) * 1000 }]]
  })
  return Object.fromEntries(paid)
})
