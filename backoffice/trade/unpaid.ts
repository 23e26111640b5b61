import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { sum } from '../money.ts'
import type { Office } from '../office.ts'
import { ordersOf } from './orders.ts'

/**
 * What a member may order within a day without paying for it: all of it stays in the books. Goods that wait for their
 * payment are kept from everybody else, so those have to fit into one large cart.
 */
const most = { orders: 600, pieces: 500 }

/** Why a member can't place more orders, of which each has so many pieces; nothing when they can. */
export function tooMuchUnpaid(office: Office, user: User, counts: number[]): string | undefined {
  const yesterday = office.seconds() - day
  const unpaid = ordersOf(office, user).filter(({ since }) => !since.paid && since.open! > yesterday)
  const waiting = unpaid.flatMap(({ state, count }) => (state === 'open' ? count : []))
  const isTooMuch = unpaid.length + counts.length > most.orders || sum([...waiting, ...counts]) > most.pieces
  if (isTooMuch) return '未付款的订单过多，请先付款，或明天再试'
}
