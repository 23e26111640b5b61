import { toAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import type { AccountProvider } from '../partners/outside-accounts.ts'
import { newUser } from './new-user.ts'
import { people } from './people.ts'

/** What a merchant's store lets buyers and the merchant do. */
export interface StoreRules {
  /** 1: balance, points. */
  balance: number
  integral: number
  /** Largest shares of a price, in per cent, payable from the balance, with points and with a coupon. */
  bai: number
  jifen: number
  coupon_fee: number
  /** What the merchant does with coupons: 0 nothing, 1 makes them for the operator to look at, 2 everything. */
  coupon_manage_power: number
  /** The commission on goods: 1 always `goods_lv` per cent, 2 at least that, 0 whatever the merchant wants. */
  fixed_commission: number
  goods_lv: number
}

/** What people may take off when they pay at the counter of a local shop: from the balance and with points. */
export interface CounterRules {
  /** 1: balance, points. */
  balance: number
  integral: number
  /** Largest shares of an amount, in per cent. */
  balance_bai: number
  integral_bai: number
}

export interface Merchant {
  /** 1 approved, 3 disabled. */
  status: number
  shopId: string
  mallStoreId: string
  o2oStoreId: string
  /** Whether goods may be put on sale. */
  maySell: boolean
  /** How customers know and reach the merchant, where that isn't as in their own account. */
  account?: Partial<Pick<User, 'username' | 'avatar' | 'mobile'>>
  rules: { mall: StoreRules; o2o: StoreRules }
  /** Nothing as long as the merchant has changed none of it. */
  counter?: CounterRules
}

export interface Anchor {
  /** 1 for themselves, 2 for a merchant. */
  type: number
  id: string
  roomId: string
  /** The operator has closed the room. */
  isBanned?: boolean
}

/** Times are whole seconds. Secrets are kept sealed; an empty one has never been set. */
export interface User {
  uid: number
  /** A disabled account can be opened again by the operator, a cancelled one never. */
  state: 'active' | 'disabled' | 'cancelled'
  username: string
  avatar: string
  mobile: string
  password: string
  payPassword: string
  joined: number
  seen: number

  /** Position in `levels`. */
  grade: number
  upgradeInReview: boolean
  inviteCode: string
  /** Those that the user had before. Links and posters with them are still about, and lead to the same person. */
  formerCodes: string[]
  /** How often the invitation code was changed. */
  codeChanges: number
  /** The uid of who invited this user, or 0. */
  inviter: number

  /** 0 untold, 1 female, 2 male. */
  sex: number
  /** Empty until the user tells. */
  birthday: number | ''
  wchat: string
  realName: string
  idCard: string
  alipay: string

  /** Ids of the outside accounts with which the user can log in. */
  bound: Partial<Record<AccountProvider, string>>
  /** Taobao's ids of the user as a promoter and as a member. */
  relationId: string
  specialId: string

  /** Kinds of push messages that are on: 1 hot goods, 2 notices, 3 commissions, 4 own messages, 5 merchant messages. */
  push: string
  /** Kinds of orders in which the name stays hidden: 1 affiliate, 2 mall, 3 local shops. */
  privacy: string
  /** When the user last signed in for the day's points. */
  signed: number
  hasCard: boolean
  merchant?: Merchant
  anchor?: Anchor
}

const accounts = slice('users', people, { empty: () => [] })

/** The account under which the operator itself invites people. */
export const officialUid = 10001

export const allUsers = (office: Office): User[] => accounts(office)

/** Whether somebody is a member whom nobody plays: everybody else has a phone. */
export const isFan = ({ mobile, uid, state }: User) => !mobile && uid !== officialUid && state === 'active'

export const userByUid = (office: Office, uid: number | string) =>
  accounts(office).find((user) => user.uid === Number(uid))

/** Whose number it is. A number stays with its account even when that is closed. */
export const userByMobile = (office: Office, mobile: string) =>
  accounts(office).find((user) => mobile && user.mobile === mobile)

/** Who logs in under a name. Outside accounts bring names along that others have: those stay with who had them first. */
export const userByName = (office: Office, name: string) => accounts(office).find((user) => user.username === name)

export const userByOutsideAccount = (office: Office, provider: AccountProvider, id: string) =>
  accounts(office).find((user) => id && user.bound[provider] === id)

export function userByInviteCode(office: Office, text: string) {
  const code = text.toUpperCase()
  return accounts(office).find((user) => code && (user.inviteCode === code || user.formerCodes.includes(code)))
}

/** Whom a text names that somebody typed or scanned as an inviter: an invitation code or a phone number. */
export function inviterBy(office: Office, text: string) {
  const user = userByInviteCode(office, text) ?? userByMobile(office, text)
  return user?.state === 'active' ? user : undefined
}

/** Who invited a user, who invited them, and so on; the operator itself is left out. */
export function invitersOf(office: Office, { inviter }: User): User[] {
  const user = inviter === officialUid ? undefined : userByUid(office, inviter)
  return user ? [user, ...invitersOf(office, user)] : []
}

/** Everyone whom a user has ever invited, closed accounts included. */
export const everInvitedBy = (office: Office, { uid }: User) => accounts(office).filter((user) => user.inviter === uid)

/** Everyone whom a user invited and who still has an account. */
export const invitedBy = (office: Office, user: User) =>
  everInvitedBy(office, user).filter(({ state }) => state !== 'cancelled')

/** Whether somebody used the app at a moment in the past, in seconds. */
export const wasThere = ({ joined, seen }: User, time: number) => joined < time && time <= seen

/** Letters and digits that nobody mixes up. */
const codeLetters = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

function freeInviteCode(office: Office): string {
  const letters = crypto.getRandomValues(new Uint8Array(6))
  const code = Array.from(letters, (value) => codeLetters[value % codeLetters.length]).join('')
  return userByInviteCode(office, code) ? freeInviteCode(office) : code
}

/** What happens when somebody has opened an account. */
export const [joined, whenSomebodyJoins] = toAbove<[office: Office, user: User, inviter: User | undefined]>()

/** Opens an account. */
export function register(office: Office, known: Partial<User>): User {
  const uid = accounts(office).at(-1)!.uid + 1
  const user = { ...newUser(office, uid), inviteCode: freeInviteCode(office), ...known }
  accounts(office).push(user)
  joined(office, user, userByUid(office, user.inviter))
  return user
}

const hidingNumbers: Partial<Record<string, string>> = { Z: '2', O: '3', D: '3' }

/** Whether a user hides their name in orders of a source. */
export const hidesOrders = ({ privacy }: User, source: string) => privacy.includes(hidingNumbers[source] ?? '1')

/** Names are never sent whole: nobody agreed to be named to strangers. */
export function masked(name: string) {
  const letters = [...name]
  return `${letters[0]}***${letters.length > 2 ? letters.at(-1) : ''}`
}
