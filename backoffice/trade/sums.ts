import type { StoreRules } from '../accounts/users.ts'
import { percent, sum } from '../money.ts'
import type { Sum } from './state.ts'

/** What one line of a settlement costs, and what could be taken off it. Cents, and points that are worth a cent each. */
export interface Line {
  price: number
  count: number
  postage: number
  /** What the buyer's coupon takes off. */
  coupon: number
  /** What the shop lets the buyer pay from the balance and with points. */
  balance: number
  points: number
}

/**
 * What may be paid from the balance and with points: a share of the price of one piece, however many are bought. It
 * thus stays the same while the buyer changes the number.
 */
export const deductions = (price: number, { balance, bai, integral, jifen }: StoreRules) => ({
  balance: balance ? percent(price, bai) : 0,
  points: integral ? percent(price, jifen) : 0,
})

const due = ({ price, count, postage, coupon }: Line) => Math.max(price * count + postage - coupon, 0)

/** Gives each place as much as it wants, as far as it has room, and what is left to those that still have some. */
function spread(amount: number, wanted: number[], room: number[]): number[] {
  let left = amount
  const take = (most: number) => {
    const taken = Math.min(most, left)
    left -= taken
    return taken
  }
  const first = room.map((most, place) => take(Math.min(most, wanted[place])))
  return first.map((taken, place) => taken + take(room[place] - taken))
}

/**
 * What each order of a settlement costs and how much of it comes from the balance and from points. When more could be
 * taken off than there is to pay, points are saved first, then the balance.
 */
export function settle(lines: Line[], use: { balance: boolean; points: boolean }): Sum[] {
  const toPay = lines.map(due)
  const balance = use.balance ? Math.min(sum(lines.map((line) => line.balance)), sum(toPay)) : 0
  const points = use.points ? Math.min(sum(lines.map((line) => line.points)), sum(toPay) - balance) : 0

  const fromBalance = spread(
    balance,
    lines.map((line) => line.balance),
    toPay,
  )
  const room = toPay.map((amount, place) => amount - fromBalance[place])
  const fromPoints = spread(
    points,
    lines.map((line) => line.points),
    room,
  )
  return lines.map(({ price, count, postage, coupon }, place) => ({
    price,
    goods: price * count,
    postage,
    coupon: Math.min(coupon, price * count + postage),
    balance: fromBalance[place],
    points: fromPoints[place],
  }))
}
