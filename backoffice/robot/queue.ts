import type { UserCall } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { keptFrom, upgradePosts, type KeptPost, type Post } from '../sharing/posts.ts'
import type { RobotAccount } from './accounts.ts'
import type { WechatGroup } from './wechat.ts'

/*
 * The cart and the send queue of the robot are one list. An entry begins in the cart (cart.ts). Once groups are chosen
 * for it, it waits for its time. It is kept after it was sent. The app reads the entries with `selection/getCloudlList`,
 * and counts them with `selection/cart`.
 */

/** The states of an entry, by the numbers that the app knows. */
export const inCart = 0
export const waiting = 1
export const sent = 2
export const failed = 3

/** The state of an entry in one group: 0 waiting, 1 sent, 2 failed. */
type GroupState = 0 | 1 | 2

export interface CloudEntry {
  id: number
  uid: number
  /** The WeChat account that posts it. */
  wxId: string
  /** A post of the selection library. */
  post: KeptPost
  state: typeof inCart | typeof waiting | typeof sent | typeof failed
  /** Seconds: the planned time while it waits, later the time at which it was sent. */
  time: number
  /** Empty while it lies in the cart. */
  groups: { id: string; state: GroupState }[]
}

const entries = slice('robotQueue', () => ({ last: 0, all: [] as CloudEntry[] }), {
  upgrade: (kept) => void (kept.all = upgradePosts(kept.all)),
})

/** All entries that a user has for an account, the oldest first. */
export const entriesOf = (office: Office, { uid, wxId }: RobotAccount) =>
  entries(office).all.filter((entry) => entry.uid === uid && entry.wxId === wxId)

/** The entry that a call names with `id`, if it belongs to the caller. */
export const entryFor = ({ office, user, fields }: UserCall) =>
  entries(office).all.find(({ id, uid }) => String(id) === fields.id && uid === user.uid)

/** The entries whose time has come, the earliest first. */
export function dueIn(office: Office): CloudEntry[] {
  const now = office.seconds()
  const isDue = ({ state, time }: CloudEntry) => state === waiting && time <= now
  if (!entries.look(office).all.some(isDue)) return []
  return entries(office)
    .all.filter(isDue)
    .sort((one, other) => one.time - other.time)
}

/** The entry of a post in the cart. A post that was sent before can be picked again. */
export const pickedIn = (office: Office, account: RobotAccount, post: number) =>
  entriesOf(office, account).find((entry) => entry.state === inCart && entry.post.id === post)

export function pick(office: Office, { uid, wxId }: RobotAccount, post: Post) {
  const known = entries(office)
  known.all.push({ id: ++known.last, uid, wxId, post: keptFrom(post), state: inCart, time: 0, groups: [] })
}

export function remove(office: Office, entry: CloudEntry) {
  const known = entries(office)
  known.all = known.all.filter(({ id }) => id !== entry.id)
}

/** Removes the entries of one WeChat account or, without a `wxId`, all of a user. */
export function removeAllOf(office: Office, { uid, wxId }: Pick<CloudEntry, 'uid'> & { wxId?: string }) {
  const known = entries(office)
  known.all = known.all.filter((entry) => entry.uid !== uid || (wxId !== undefined && entry.wxId !== wxId))
}

/** A group as the app shows it in every list. */
export const groupRecord = ({ id, name, avatar, isLeader }: WechatGroup) => ({
  id,
  wx_group_id: id,
  group_name: name,
  group_avatar: avatar,
  is_leader: isLeader ? 1 : 0,
})
