import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'

/** Until when a user has paid for the robot, and when it posts for them. */
export interface Subscription {
  /** In Unix seconds. */
  end_time: number
  /** Minutes between two posts. */
  limit_time: number
  /** The time of the day from which the robot posts, such as "09:30". Without it the robot posts at any time. */
  startsend_time?: string
  /** The time of the day until which the robot posts. */
  endsend_time?: string
}

/** The subscriptions, by uid. */
export const subscriptions = slice(
  'robotSubscriptions',
  () => ({}) as Record<number, Pick<Subscription, 'end_time'> & Partial<Subscription>>,
)

const firstInterval = 5

export function subscriptionOf(office: Office, { uid }: Pick<User, 'uid'>): Subscription | undefined {
  const kept = subscriptions(office)[uid]
  return kept && { limit_time: firstInterval, ...kept }
}

/** Whether a user's subscription covers a moment, in seconds. The default is now. */
export const isPaid = (office: Office, user: Pick<User, 'uid'>, moment = office.seconds()) =>
  (subscriptionOf(office, user)?.end_time ?? 0) > moment

/** The end of a permanent subscription. */
export const never = 2147483647

export function prolong(office: Office, { uid }: User, until: (left: number) => number) {
  const known = subscriptions(office)
  const left = Math.max(known[uid]?.end_time ?? 0, office.seconds())
  known[uid] = { ...known[uid], end_time: until(left) }
}
