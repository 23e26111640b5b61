import { endsWithAccount } from '../accounts/closing.ts'
import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import type { UserCall } from '../endpoints.ts'
import { toAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import { signature } from '../partners/keys.ts'
import { removeAllOf } from './queue.ts'

/** Which messages the robot forwards, and to which groups of the account. */
export interface Forwarding {
  /** The ids of the people whose messages are forwarded. Without it, the posts of the official group are forwarded. */
  from?: string[]
  to: string[]
  /** Seconds. Messages up to this time were forwarded or skipped. */
  since: number
}

/** A WeChat account that a user has lent to the robot. */
export interface RobotAccount {
  wxId: string
  uid: number
  nickname: string
  avatar: string
  /**
   * - `offline`: the user has logged it out
   * - `away`: the connection to WeChat is lost
   * - `returning`: its owner has been asked to confirm the login in WeChat
   * - `dropped`: its owner has ended the robot's login in WeChat, and has to scan a new code
   */
  state: 'online' | 'offline' | 'away' | 'returning' | 'dropped'
  /** Since when it has not been online, in seconds. */
  left?: number
  /** Automatic forwarding: of the official group's posts (`smart`), and of messages of chosen people (`custom`). */
  forwards?: Partial<Record<'smart' | 'custom', Forwarding>>
  /** The greeting for new contacts. Friend requests are accepted automatically only while there is one. */
  greeting?: string
}

/** The accounts that are lent to the robot. */
const accounts = slice('robotAccounts', () => ({ all: [] as RobotAccount[] }))

export const accountOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  accounts(office).all.find((account) => account.uid === uid)

export const accountNamed = (office: Office, wxId: string) =>
  accounts(office).all.find((account) => account.wxId === wxId)

export const lentAccounts = (office: Office) => accounts(office).all

/** The account that a call names, if it belongs to the caller. */
export function accountFor({ office, user, fields }: UserCall) {
  const account = accountOf(office, user)
  return account?.wxId === fields.wx_id ? account : undefined
}

export const [comesOnline, whenOnline] = toAbove<[office: Office, account: RobotAccount]>()

/** Lends an account to the robot. It replaces the user's former one, and leaves the user who had lent it before. */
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

/** WeChat ends a login that wasn't used for so long. */
const longestAbsence = 7 * day

export const isForgotten = (office: Office, { state, left = office.seconds() }: RobotAccount) =>
  state !== 'dropped' && office.seconds() - left > longestAbsence

export function changeState(office: Office, account: RobotAccount, state: RobotAccount['state']) {
  account.left = state === 'online' ? undefined : (account.left ?? office.seconds())
  account.state = state
  if (state === 'online') comesOnline(office, account)
  if (state !== 'offline') return
  // After a logout the app shows these as switched off.
  delete account.forwards
  delete account.greeting
}

/** The key by which the robot's service knows the user. Its calls have neither a session nor a signature. */
export const robotKey = (office: Office, { uid }: Pick<User, 'uid'>) => signature(office, `robot:${uid}`).slice(0, 32)
