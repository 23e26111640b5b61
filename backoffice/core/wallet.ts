import { allUsers, type User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** Money is counted in whole cents, points in points. */
export type Purse = 'money' | 'points'

/** One change of a purse. */
export interface Bill {
  id: number
  uid: number
  purse: Purse
  /** Below 0 when something was paid. */
  amount: number
  /** What was left afterwards. */
  left: number
  /** What the user reads, such as "提现". */
  name: string
  /** What the change belongs to, for the modules that list their own: `{ order: '…' }`. */
  about: Record<string, string | number>
  /** Seconds. */
  time: number
}

type Entry = Pick<Bill, 'purse' | 'amount' | 'name'> & Partial<Pick<Bill, 'about' | 'time'>>

/** How the members came by what they have: days ago, what for, and which share of today's balance. */
const history: [days: number, name: string, share: number][] = [
  [62, '订单返利', 0.42],
  [47, '团队奖励', 0.38],
  [33, '提现', -0.25],
  [16, '订单返利', 0.27],
  [4, '订单返利', 0.18],
]

const opening: Record<number, { money: number; points: number }> = {
  10002: { money: 1286450, points: 12800 },
  10003: { money: 236780, points: 5260 },
  10004: { money: 58620, points: 1880 },
  10005: { money: 1250, points: 320 },
  10007: { money: 873500, points: 2100 },
}

const wallets = slice('wallets', (office) => {
  const bills: Bill[] = []
  for (const { uid } of allUsers(office)) {
    const has = opening[uid]
    if (!has) continue
    const at = (days: number) => office.seconds() - days * 24 * 60 * 60
    for (const [days, name, share] of history)
      add(bills, uid, { purse: 'money', amount: Math.round(has.money * share), name, time: at(days) })
    add(bills, uid, { purse: 'points', amount: has.points, name: '每日任务', time: at(9) })
  }
  return { bills }
})

const leftIn = (bills: Bill[], uid: number, purse: Purse) =>
  bills.findLast((bill) => bill.uid === uid && bill.purse === purse)?.left ?? 0

function add(bills: Bill[], uid: number, entry: Entry & { time: number }): Bill {
  const left = leftIn(bills, uid, entry.purse) + entry.amount
  const bill = { id: bills.length + 1, uid, about: {}, ...entry, left }
  bills.push(bill)
  return bill
}

/** What a user has, in cents. */
export const balance = (office: Office, user: User) => leftIn(wallets(office).bills, user.uid, 'money')

export const points = (office: Office, user: User) => leftIn(wallets(office).bills, user.uid, 'points')

/** A user's bills, the newest first. */
export const billsOf = (office: Office, user: User, purse: Purse) =>
  wallets(office)
    .bills.filter((bill) => bill.uid === user.uid && bill.purse === purse)
    .reverse()

/**
 * Adds to a purse, or takes from it. When there is too little in it nothing happens and nothing comes back.
 *
 *     if (!book(office, user, { purse: 'money', amount: -price, name: '自营商城', about: { order } })) return refuse('余额不足')
 */
export function book(office: Office, user: User, entry: Entry): Bill | undefined {
  const { bills } = wallets(office)
  if (!Number.isSafeInteger(entry.amount)) throw new Error(`${entry.amount} is no whole amount`)
  if (entry.amount < 0 && leftIn(bills, user.uid, entry.purse) + entry.amount < 0) return
  return add(bills, user.uid, { time: office.seconds(), ...entry })
}

/** Cents as the app gets them: "12.90". */
export const yuan = (cents: number) => (cents / 100).toFixed(2)

/** An amount that the app sends, in cents; nothing when it is no amount of money. */
export const cents = (text = '') => (/^\d{1,9}(\.\d{1,2})?$/.test(text) ? Math.round(Number(text) * 100) : undefined)
