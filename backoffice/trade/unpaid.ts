import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { sum } from '../money.ts'
import type { Office } from '../office.ts'
import { ordersOf } from './orders.ts'

/**
 * How much a member may order within a day without paying for it. All orders stay in the books, and goods that wait for
 * their payment can't be sold to others. One large cart has to fit.
 */
const most = { orders: 600, pieces: 500 }

/** Why a member can't place more orders, given the number of pieces in each; `undefined` if they can. */
export function tooMuchUnpaid(office: Office, user: User, counts: number[]): string | undefined {
  if (sum(counts) > most.pieces) return `一次最多购买${most.pieces}件`
  const yesterday = office.seconds() - day
  const unpaid = ordersOf(office, user).filter(({ since }) => !since.paid && since.open! > yesterday)
  const waiting = unpaid.flatMap(({ state, count }) => (state === 'open' ? count : []))
  const isTooMuch = unpaid.length + counts.length > most.orders || sum([...waiting, ...counts]) > most.pieces
  if (isTooMuch) return '未付款的订单过多，请先付款，或明天再试'
}
