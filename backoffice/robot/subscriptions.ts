import { endpoints, ok, refuse } from '../endpoints.ts'
import { slice } from '../office.ts'

/** Who has paid for the posting robot, and until when in Unix seconds, by user. */
export const subscriptions = slice('robotSubscriptions', () => ({}) as Record<number, { end_time: number }>)

export const robotUsers = endpoints({
  'billing_robot/uesr': ({ office, user }) => {
    const subscription = user && subscriptions(office)[user.uid]
    return subscription ? ok(subscription) : refuse('尚未开通')
  },
})
