import type { User } from '../accounts/users.ts'
import type { UserCall } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'

/** A WeChat account that a user has lent to the robot. */
export interface RobotAccount {
  wxId: string
  uid: number
  nickname: string
  avatar: string
  /** Dropped: WeChat has thrown the robot out, and it needs a new code. */
  state: 'online' | 'offline' | 'dropped'
}

/** The accounts that the robot's own service knows. */
const accounts = slice('robotAccounts', () => ({ all: [] as RobotAccount[] }))

export const accountOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  accounts(office).all.find((account) => account.uid === uid)

/** The account that a call names, when it is the caller's. */
export function accountFor({ office, user, fields }: UserCall) {
  const account = accountOf(office, user)
  return account?.wxId === fields.wx_id ? account : undefined
}

/** Everybody has one account with the robot at a time, and so has every WeChat account. */
export function lend(office: Office, account: RobotAccount): RobotAccount {
  const known = accounts(office)
  known.all = known.all.filter(({ uid, wxId }) => uid !== account.uid && wxId !== account.wxId)
  known.all.push(account)
  return account
}

export function takeBack(office: Office, { wxId }: RobotAccount) {
  const known = accounts(office)
  known.all = known.all.filter((one) => one.wxId !== wxId)
}
