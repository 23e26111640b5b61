import { allUsers, type User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** What a user will get for an order, as long as it isn't returned. */
export interface Estimate {
  uid: number
  cents: number
  /** Seconds. */
  time: number
  /** The order that brings it. */
  order: string
}

const day = 24 * 60 * 60

/** Cents that an order brings on an average day, by grade. */
const daily = [60, 420, 2350, 8600]

const estimates = slice('estimates', (office) => ({
  all: allUsers(office)
    .filter((user) => user.mobile && user.joined < office.seconds() - day)
    .flatMap(({ uid, grade }) =>
      Array.from({ length: 75 }, (_, days): Estimate => {
        const swing = 0.35 + (((days * 37 + uid * 11) % 100) / 100) * 1.3
        return { uid, cents: Math.round(daily[grade] * swing), time: office.seconds() - days * day, order: '' }
      }),
    ),
}))

export const addEstimate = (office: Office, estimate: Estimate) => void estimates(office).all.push(estimate)

/** An order was returned: nobody earns by it any more. */
export function dropEstimates(office: Office, order: string) {
  estimates(office).all = estimates(office).all.filter((estimate) => estimate.order !== order)
}

/** The sum of a user's estimates from one moment to before another, in cents. */
export const earned = (office: Office, { uid }: User, from = 0, to = Infinity) =>
  estimates(office)
    .all.filter((estimate) => estimate.uid === uid && estimate.time >= from && estimate.time < to)
    .reduce((sum, { cents }) => sum + cents, 0)

/** When today, this month and last month began, in seconds. */
export function periods(office: Office) {
  const now = new Date(office.now())
  const start = (monthsBack: number, date = 1) =>
    new Date(now.getFullYear(), now.getMonth() - monthsBack, date).getTime() / 1000
  return { today: start(0, now.getDate()), month: start(0), lastMonth: start(1) }
}
