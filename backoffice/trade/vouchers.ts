import type { Office } from '../office.ts'
import { step } from './cases.ts'
import { move, type Party } from './moves.ts'
import { caseOf, ordersOf } from './orders.ts'
import type { Order } from './state.ts'

/** The order of a voucher. `buyer` is the uid in the buyer's code. */
export const orderBehind = (office: Office, buyer: string | undefined, code: string | undefined): Order | undefined =>
  ordersOf(office, { uid: Number(buyer) }).find(({ voucher }) => voucher?.code && voucher.code === code)

/** Redeems the voucher of an order. Returns the reason if that isn't possible. */
export function handOver(office: Office, order: Order, by: Party): string | undefined {
  const { voucher, state } = order
  if (state === 'refunded') return '订单已退款'
  if (voucher?.used) return '订单已核销'
  if (!voucher || voucher.until < office.seconds()) return '核销码已过期'
  // This ends a case whose refund was refused. While any other case is open, the order can't move.
  const claim = caseOf(office, order)
  if (claim) step(office, claim, 'use')
  return move(office, order, 'use', by)
}
