import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { sum } from '../money.ts'
import type { Office } from '../office.ts'
import { ordersOf } from './orders.ts'

/**
 * What a member may order within a day without paying for it: a large cart, several times over. Nobody else can have those
 * goods meanwhile, and all of it stays in the books.
 */
const most = { orders: 600, pieces: 5000 }

/** Why a member can't place more orders, of which each has so many pieces; nothing when they can. */
export function tooMuchUnpaid(office: Office, user: User, counts: number[]): string | undefined {
  const yesterday = office.seconds() - day
  const unpaid = ordersOf(office, user).filter(({ since }) => !since.paid && since.open! > yesterday)
  const all = [...unpaid.map(({ count }) => count), ...counts]
  if (all.length > most.orders || sum(all) > most.pieces) return '未付款的订单过多，请先付款，或明天再试'
}
