import { toAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import type { AccountProvider } from '../partners/outside-accounts.ts'
import { newUser } from './new-user.ts'
import { people } from './people.ts'

/** The rules of a merchant's store. */
export interface StoreRules {
  /** 1: buyers may pay from the balance. */
  balance: number
  /** 1: buyers may pay with points. */
  integral: number
  /** The largest share of a price that can be paid from the balance, in per cent. */
  bai: number
  /** The largest share of a price that can be paid with points, in per cent. */
  jifen: number
  /** The largest share of a price that a coupon can take off, in per cent. */
  coupon_fee: number
  /** 0: the merchant can't make coupons, 1: the operator reviews them, 2: no review. */
  coupon_manage_power: number
  /** The commission on goods. 1: always `goods_lv`. 2: at least `goods_lv`. 0: any share that the merchant chooses. */
  fixed_commission: number
  /** In per cent. */
  goods_lv: number
}

/** The rules for payments at the counter of a local shop. */
export interface CounterRules {
  /** 1: buyers may pay from the balance. */
  balance: number
  /** 1: buyers may pay with points. */
  integral: number
  /** The largest share of an amount that can be paid from the balance, in per cent. */
  balance_bai: number
  /** The largest share of an amount that can be paid with points, in per cent. */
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
  /** The merchant's public name, picture and number, if they differ from those of the user. */
  account?: Partial<Pick<User, 'username' | 'avatar' | 'mobile'>>
  rules: { mall: StoreRules; o2o: StoreRules }
  /** `undefined` until the merchant changes the default rules. */
  counter?: CounterRules
}

export interface Anchor {
  /** 1: sells for themselves, 2: for a merchant. */
  type: number
  id: string
  roomId: string
  /** The operator has closed the room. */
  isBanned?: boolean
}

/** Times are in seconds. Passwords are hashes; '' if there is none. */
export interface User {
  uid: number
  /** The operator can enable a disabled account again. A cancelled one stays closed. */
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
  /** Earlier invitation codes. They stay valid for old links and posters. */
  formerCodes: string[]
  /** How often the invitation code was changed. */
  codeChanges: number
  /** The uid of the inviter, or 0. */
  inviter: number

  /** 0 unknown, 1 female, 2 male. */
  sex: number
  /** Empty until the user enters it. */
  birthday: number | ''
  wchat: string
  realName: string
  idCard: string
  alipay: string

  /** Ids of the outside accounts with which the user can log in. */
  bound: Partial<Record<AccountProvider, string>>
  /** Taobao's id of the user as a promoter. */
  relationId: string
  /** Taobao's id of the user as a member. */
  specialId: string

  /** Kinds of push messages that are on: 1 hot goods, 2 notices, 3 commissions, 4 own messages, 5 merchant messages. */
  push: string
  /** Kinds of orders in which the name stays hidden: 1 affiliate, 2 mall, 3 local shops. */
  privacy: string
  /** When the user last got the points of the daily sign-in. */
  signed: number
  hasCard: boolean
  merchant?: Merchant
  anchor?: Anchor
}

const accounts = slice('users', people, { empty: () => [] })

/** The account under which the operator itself invites people. */
export const officialUid = 10001

export const allUsers = (office: Office): User[] => accounts(office)

/** Whether a user is played by the server. All others have a phone number. */
export const isFan = ({ mobile, uid, state }: User) => !mobile && uid !== officialUid && state === 'active'

export const userByUid = (office: Office, uid: number | string) =>
  accounts(office).find((user) => user.uid === Number(uid))

/** The user with this phone number. A closed account keeps its number. */
export const userByMobile = (office: Office, mobile: string) =>
  accounts(office).find((user) => mobile && user.mobile === mobile)

/** The user who logs in with this name. Names of outside accounts may exist twice: then it is the older user. */
export const userByName = (office: Office, name: string) => accounts(office).find((user) => user.username === name)

export const userByOutsideAccount = (office: Office, provider: AccountProvider, id: string) =>
  accounts(office).find((user) => id && user.bound[provider] === id)

export function userByInviteCode(office: Office, text: string) {
  const code = text.toUpperCase()
  return accounts(office).find((user) => code && (user.inviteCode === code || user.formerCodes.includes(code)))
}

/** The active user with this invitation code or phone number. */
export function inviterBy(office: Office, text: string) {
  const user = userByInviteCode(office, text) ?? userByMobile(office, text)
  return user?.state === 'active' ? user : undefined
}

/** The user's inviter, the inviter's inviter, and so on, without the operator's account. */
export function invitersOf(office: Office, { inviter }: User): User[] {
  const user = inviter === officialUid ? undefined : userByUid(office, inviter)
  return user ? [user, ...invitersOf(office, user)] : []
}

/** Everyone whom a user has ever invited, closed accounts included. */
export const everInvitedBy = (office: Office, { uid }: User) => accounts(office).filter((user) => user.inviter === uid)

/** Everyone whom a user invited and who still has an account. */
export const invitedBy = (office: Office, user: User) =>
  everInvitedBy(office, user).filter(({ state }) => state !== 'cancelled')

/** Whether a user had joined before this moment, in seconds, and has opened the app since. */
export const wasThere = ({ joined, seen }: User, time: number) => joined < time && time <= seen

/** Letters and digits that can't be confused. */
const codeLetters = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

function freeInviteCode(office: Office): string {
  const letters = crypto.getRandomValues(new Uint8Array(6))
  const code = Array.from(letters, (value) => codeLetters[value % codeLetters.length]).join('')
  return userByInviteCode(office, code) ? freeInviteCode(office) : code
}

/** Tells other folders that there is a new user. */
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

/** A name as strangers may see it: only the first and the last letter. */
export function masked(name: string) {
  const letters = [...name]
  return `${letters[0]}***${letters.length > 2 ? letters.at(-1) : ''}`
}
