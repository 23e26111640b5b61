import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import type { Goods } from './catalogue.ts'
import type { Letter } from './platforms.ts'

/** A coupon that a user took on a platform, or somebody with whom they have shared a link. */
interface CouponTaking {
  uid: number
  letter: Letter
  goodsId: string
  time: number
}

const books = slice('platform-users', () => ({
  coupons: [] as CouponTaking[],
  /** Who lets PDD count their purchases for the operator. */
  pddAuthorised: [] as number[],
}))

/** What all users took, in their order. */
export const couponsTaken = (office: Office): readonly CouponTaking[] => books(office).coupons

export function takeCoupon(office: Office, user: User, goods: Goods) {
  if (!goods.coupon) return
  books(office).coupons.push({ uid: user.uid, letter: goods.letter, goodsId: goods.id, time: office.seconds() })
}

export const isPddAuthorised = (office: Office, user: User | undefined) =>
  user !== undefined && books(office).pddAuthorised.includes(user.uid)

export function authorisePdd(office: Office, user: User) {
  if (!isPddAuthorised(office, user)) books(office).pddAuthorised.push(user.uid)
}
