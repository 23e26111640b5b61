import { isOn, pelDoajaxRequestVux } from '@/core'
import { owner } from '../client'
import type { RobotWxFriend } from '../contacts'

/** Loads the friends who don't see the robot's Moments posts. Gives `undefined` when the server doesn't tell. */
export async function blockedFriends(): Promise<RobotWxFriend[] | undefined> {
  const blocked: RobotWxFriend[] = []
  for (let page = 1; ; page++) {
    const fields = { ...owner(), page, search: '' }
    const reply = await pelDoajaxRequestVux<RobotWxFriend[]>('billing_robot/getWxUsersList', 'GET', fields)
    // After the last page the server refuses.
    if (reply?.code !== 1) return reply && page > 1 ? blocked : undefined
    if (reply.data[0]?.is_blocked === undefined) return undefined
    const more = reply.data.filter(({ is_blocked }) => isOn(is_blocked))
    blocked.push(...more)
    if (!more.length || more.length < reply.data.length) return blocked
  }
}
