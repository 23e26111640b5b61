import { endsWithAccount } from '../accounts/closing.ts'
import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import type { UserCall } from '../endpoints.ts'
import { toAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import { signature } from '../partners/keys.ts'
import { removeAllOf } from './queue.ts'

/** Messages that go on to some groups of the account. */
export interface Forwarding {
  /** The members of a group whose messages do; those of the official group when left out. */
  from?: string[]
  to: string[]
  /** Seconds. What was said up to then has been passed on, or missed. */
  since: number
}

/** A WeChat account that a user has lent to the robot. */
export interface RobotAccount {
  wxId: string
  uid: number
  nickname: string
  avatar: string
  /**
   * Offline: its user has logged it out. Away: the line to WeChat is lost, and returning, once its owner has been asked to
   * agree on their phone. Dropped: the owner has thrown the robot out, and it needs a new code.
   */
  state: 'online' | 'offline' | 'away' | 'returning' | 'dropped'
  /** Since when it has not been online, in seconds. */
  left?: number
  /** What the robot passes on to groups by itself; what is switched off is missing. */
  forwards?: Partial<Record<'smart' | 'custom', Forwarding>>
  /** What new contacts are told; those who ask are only let in by themselves while there is a text. */
  greeting?: string
}

/** The accounts that the robot's own service knows. */
const accounts = slice('robotAccounts', () => ({ all: [] as RobotAccount[] }))

export const accountOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  accounts(office).all.find((account) => account.uid === uid)

export const accountNamed = (office: Office, wxId: string) =>
  accounts(office).all.find((account) => account.wxId === wxId)

export const lentAccounts = (office: Office) => accounts(office).all

/** The account that a call names, when it is the caller's. */
export function accountFor({ office, user, fields }: UserCall) {
  const account = accountOf(office, user)
  return account?.wxId === fields.wx_id ? account : undefined
}

export const [comesOnline, whenOnline] = toAbove<[office: Office, account: RobotAccount]>()

/** Everybody has one account with the robot at a time, and so has every WeChat account. */
export function lend(office: Office, account: RobotAccount): RobotAccount {
  const known = accounts(office)
  known.all = known.all.filter(({ uid, wxId }) => uid !== account.uid && wxId !== account.wxId)
  known.all.push(account)
  if (account.state === 'online') comesOnline(office, account)
  return account
}

const hidden = slice('robotHiddenFrom', () => ({}) as Record<string, string[]>)

const keyOf = ({ uid, wxId }: RobotAccount) => `${uid} ${wxId}`

/** The ids of friends who don't see what the robot posts to Moments. */
export const hiddenFrom = (office: Office, account: RobotAccount) => hidden(office)[keyOf(account)]

export const hideFrom = (office: Office, account: RobotAccount, friends: string[]) =>
  void (hidden(office)[keyOf(account)] = friends)

/** Deletes a WeChat account from the robot, with its queue and its settings. */
export function takeBack(office: Office, account: RobotAccount) {
  const known = accounts(office)
  known.all = known.all.filter(({ wxId }) => wxId !== account.wxId)
  removeAllOf(office, account)
  delete hidden(office)[keyOf(account)]
}

endsWithAccount((office, user) => {
  const account = accountOf(office, user)
  if (account) takeBack(office, account)
  // The user may have lent other WeChat accounts before this one.
  removeAllOf(office, user)
  for (const key of Object.keys(hidden(office))) if (key.startsWith(`${user.uid} `)) delete hidden(office)[key]
})

/** What WeChat does with a login that nobody uses. */
const longestAbsence = 7 * day

export const isForgotten = (office: Office, { state, left = office.seconds() }: RobotAccount) =>
  state !== 'dropped' && office.seconds() - left > longestAbsence

export function turn(office: Office, account: RobotAccount, state: RobotAccount['state']) {
  account.left = state === 'online' ? undefined : (account.left ?? office.seconds())
  account.state = state
  if (state === 'online') comesOnline(office, account)
  if (state !== 'offline') return
  // The app shows all that the robot did by itself as switched off from then on.
  delete account.forwards
  delete account.greeting
}

/** The key by which the robot's service knows for whom the app calls: it gets neither a session nor a signature. */
export const robotKey = (office: Office, { uid }: Pick<User, 'uid'>) => signature(office, `robot:${uid}`).slice(0, 32)
