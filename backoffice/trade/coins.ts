import type { User } from '../accounts/users.ts'
import { dayAfter, dayAt, type Day } from '../core/calendar.ts'
import { hash } from '../core/random.ts'
import { percent } from '../money.ts'
import type { Office } from '../office.ts'
import { book } from './books.ts'
import { fallsDue } from './clock.ts'
import { trade, type Bill } from './state.ts'

export const coinName = '小鹿币'

/** By how many per cent the coins rise on a day. It is little, as money may lie there for years. */
export const riseOn = ({ number }: Day) => (1 + (hash(`rise ${number}`) % 3)) / 100

/** The income from an amount on a day, in cents. At least one. */
export const incomeOf = (amount: number, day: Day) => Math.max(percent(amount, riseOn(day)), 1)

const [inward, outward] = [`转入${coinName}`, `${coinName}转出`]

/** Moves money from the balance into coins, or back if the amount is negative. `false` if there was too little. */
export function moveToCoins(office: Office, user: Pick<User, 'uid'>, amount: number): boolean {
  const [balance, coins] = [{ purse: 'money', amount: -amount } as const, { purse: 'coins', amount } as const]
  const name = amount > 0 ? inward : outward
  const [from, to] = amount > 0 ? [balance, coins] : [coins, balance]
  if (!book(office, user, { ...from, name })) return false
  book(office, user, { ...to, name })
  return true
}

/** Whether a bill is a move between balance and coins, which is no income. */
export const isTransfer = ({ name }: Bill) => name === inward || name === outward

/** Whether a bill is the income of a day. */
export const isRise = ({ purse, about }: Bill) => purse === 'coins' && 'rise' in about

/** Everybody who has coins, with the amount in cents. */
function owners(bills: Bill[]): [uid: number, amount: number][] {
  const left = new Map(bills.filter(({ purse }) => purse === 'coins').map(({ uid, left }) => [uid, left]))
  return [...left].filter(([, amount]) => amount > 0)
}

/** The coins of a user at noon earn the income of that day. */
const riseHour = 12

export const isPaid = (office: Office, day: Day) => office.seconds() >= day.at(riseHour)

function rise(office: Office) {
  const today = dayAt(office.seconds())
  const entry = { purse: 'coins', name: `${coinName}收益`, about: { rise: riseOn(today) } } as const
  for (const [uid, amount] of owners(trade(office).bills))
    book(office, { uid }, { ...entry, amount: incomeOf(amount, today) })
}

fallsDue({
  due(office, { bills }) {
    const last = bills.findLast(({ purse }) => purse === 'coins')
    if (!last) return
    const day = dayAt(last.time)
    const due = (last.time >= day.at(riseHour) ? dayAfter(day) : day).at(riseHour)
    return due <= office.seconds() && owners(bills).length ? due : undefined
  },
  act: rise,
})
