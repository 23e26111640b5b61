import { anchorById, livesOf } from './lives.ts'
import { showOf } from './programme.ts'
import { slice, type Office } from '../office.ts'
import type { User } from '../accounts/users.ts'

interface Follower {
  uid: number
  /** The anchor's id. */
  anchor: string
  /** The broadcast in which the user began to follow. */
  live?: number
  /** The short video with which the user began to follow. */
  video?: number
}

const followers = slice('followers', () => ({ all: [] as Follower[] }))

export const isFollowing = (office: Office, user: User | undefined, anchor: string) =>
  followers(office).all.some((one) => one.uid === user?.uid && one.anchor === anchor)

/** The number of followers: users of this server, and others who are only counted. */
export const countFollowers = (office: Office, anchor: string) =>
  (showOf(anchor)?.followers ?? 0) +
  livesOf(office, anchor).reduce((sum, { followed = 0 }) => sum + followed, 0) +
  followers(office).all.filter((one) => one.anchor === anchor).length

/** How many users follow the anchor since this broadcast or this video. */
export const followersFrom = (office: Office, from: Pick<Follower, 'live'> | Pick<Follower, 'video'>) =>
  followers(office).all.filter((one) => Object.entries(from).every(([name, id]) => one[name as 'live'] === id)).length

/** Has a user follow an anchor, or returns why that isn't possible. */
export function follow(office: Office, { uid, anchor: own }: User, from: Omit<Follower, 'uid'>): string | undefined {
  if (!anchorById(office, from.anchor)) return '主播不存在'
  if (own?.id === from.anchor) return '不能关注自己'
  unfollow(office, uid, from.anchor)
  followers(office).all.push({ uid, ...from })
}

export function unfollow(office: Office, uid: number, anchor: string) {
  const known = followers(office)
  known.all = known.all.filter((one) => one.uid !== uid || one.anchor !== anchor)
}
