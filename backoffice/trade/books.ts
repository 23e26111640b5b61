import { readBalanceWith } from '../accounts/profile.ts'
import type { User } from '../accounts/users.ts'
import { rewardWith } from '../core/tasks.ts'
import { frozen, type Office } from '../office.ts'
import { nextId, trade, type Bill, type Purse } from './state.ts'

type Entry = Pick<Bill, 'purse' | 'amount' | 'name'> & Partial<Pick<Bill, 'about'>>

/** For each list of bills: how many have been read, and what each purse held after them. */
const seen = new WeakMap<Bill[], { count: number; left: Map<string, number> }>()

/** The amount in a purse. It reads only the bills that are new since the last call. */
function leftIn(bills: Bill[], uid: number, purse: Purse): number {
  const { count, left } = seen.get(bills) ?? { count: 0, left: new Map<string, number>() }
  for (const bill of bills.slice(count)) left.set(bill.purse + bill.uid, bill.left)
  seen.set(bills, { count: bills.length, left })
  return left.get(purse + uid) ?? 0
}

/** The amount in a user's purse, in cents or points. */
export const balance = (office: Office, { uid }: Pick<User, 'uid'>, purse: Purse = 'money') =>
  leftIn(trade(office).bills, uid, purse)

export const points = (office: Office, user: Pick<User, 'uid'>) => balance(office, user, 'points')

/** A user's bills, the newest first. */
export const billsOf = (office: Office, { uid }: Pick<User, 'uid'>, purse: Purse) =>
  trade(office)
    .bills.filter((bill) => bill.uid === uid && bill.purse === purse)
    .reverse()

/**
 * Adds to a purse, or takes from it if the amount is negative. If there is too little in it, it changes nothing and
 * returns `undefined`.
 *
 *     if (!book(office, user, { purse: 'money', amount: -price, name: '购买特权卡', about: { card } })) return refuse('余额不足')
 */
export function book(office: Office, { uid }: Pick<User, 'uid'>, entry: Entry): Bill | undefined {
  const { bills } = trade(office)
  if (!Number.isSafeInteger(entry.amount)) throw new Error(`${entry.amount} is no whole amount`)
  const left = leftIn(bills, uid, entry.purse) + entry.amount
  if (entry.amount < 0 && left < 0) return
  const bill = frozen({ id: nextId(bills), uid, about: {}, ...entry, left, time: office.seconds() })
  bills.push(bill)
  return bill
}

rewardWith((office, user, task, { score, name }) => {
  book(office, user, { purse: 'points', amount: score, name, about: { task } })
})

readBalanceWith(balance)
