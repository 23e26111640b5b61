import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** What somebody has paid for, and how the robot sends for them. */
export interface Subscription {
  /** In Unix seconds. */
  end_time: number
  /** Minutes between two posts. */
  limit_time: number
  /** The times of the day between which it sends, such as "09:30"; at any time while they are missing. */
  startsend_time?: string
  endsend_time?: string
}

/** Who has a subscription to the posting robot, by user. */
export const subscriptions = slice(
  'robotSubscriptions',
  () => ({}) as Record<number, Pick<Subscription, 'end_time'> & Partial<Subscription>>,
)

const firstInterval = 5

export function subscriptionOf(office: Office, { uid }: Pick<User, 'uid'>): Subscription | undefined {
  const kept = subscriptions(office)[uid]
  return kept && { limit_time: firstInterval, ...kept }
}

/** Whether somebody has paid for a moment, in seconds: now, when it is left out. */
export const isPaid = (office: Office, user: Pick<User, 'uid'>, moment = office.seconds()) =>
  (subscriptionOf(office, user)?.end_time ?? 0) > moment

/** The end of a subscription that has none. */
export const never = 2147483647

export function prolong(office: Office, { uid }: User, until: (left: number) => number) {
  const known = subscriptions(office)
  const left = Math.max(known[uid]?.end_time ?? 0, office.seconds())
  known[uid] = { ...known[uid], end_time: until(left) }
}
