import type { StoreRules } from '../accounts/users.ts'
import { percent, sum } from '../money.ts'
import type { Sum } from './state.ts'

/** The price of one line of a settlement, and how much may be deducted. In cents. */
export interface Line {
  price: number
  count: number
  postage: number
  /** The value of the buyer's coupon. */
  coupon: number
  /** How much the shop allows from the balance. */
  balance: number
  /** How much the shop allows with points. */
  points: number
}

/**
 * How much may be paid from the balance and with points: a share of the price of one piece. It doesn't change with the
 * number of pieces.
 */
export const deductible = (price: number, { balance, bai, integral, jifen }: StoreRules) => ({
  balance: balance ? percent(price, bai) : 0,
  points: integral ? percent(price, jifen) : 0,
})

const due = ({ price, count, postage, coupon }: Line) => Math.max(price * count + postage - coupon, 0)

/**
 * Distributes an amount over several lines. Each line first gets the amount that it wants. The rest goes to lines that have
 * room for more.
 */
function spread(amount: number, wanted: number[], room: number[]): number[] {
  let left = amount
  const take = (most: number) => {
    const taken = Math.min(most, left)
    left -= taken
    return taken
  }
  const first = room.map((most, index) => take(Math.min(most, wanted[index])))
  return first.map((taken, index) => taken + take(room[index] - taken))
}

/**
 * The sum of each order, with its part of balance and points. If the deductions are more than the price, fewer points
 * are taken, then less of the balance.
 */
export function splitDeductions(lines: Line[], use: { balance: boolean; points: boolean }): Sum[] {
  const toPay = lines.map(due)
  const balance = use.balance ? Math.min(sum(lines.map((line) => line.balance)), sum(toPay)) : 0
  const points = use.points ? Math.min(sum(lines.map((line) => line.points)), sum(toPay) - balance) : 0

  const fromBalance = spread(
    balance,
    lines.map((line) => line.balance),
    toPay,
  )
  const room = toPay.map((amount, index) => amount - fromBalance[index])
  const fromPoints = spread(
    points,
    lines.map((line) => line.points),
    room,
  )
  return lines.map(({ price, count, postage, coupon }, index) => ({
    price,
    goods: price * count,
    postage,
    coupon: Math.min(coupon, price * count + postage),
    balance: fromBalance[index],
    points: fromPoints[index],
  }))
}
