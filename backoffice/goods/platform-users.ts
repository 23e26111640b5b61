import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import type { Goods } from './catalogue.ts'
import type { Letter } from './platforms.ts'

/** A coupon that was taken on a platform, by a user or by somebody who came by the user's link. */
interface CouponTaking {
  uid: number
  letter: Letter
  goodsId: string
  time: number
}

const platformUsers = slice('platform-users', () => ({
  coupons: [] as CouponTaking[],
  /** The uids of users who have allowed PDD to report their purchases to the operator. */
  pddAuthorised: [] as number[],
}))

/** All coupons that were taken, the oldest first. */
export const couponsTaken = (office: Office): readonly CouponTaking[] => platformUsers(office).coupons

export function takeCoupon(office: Office, user: User, goods: Goods) {
  if (!goods.coupon) return
  platformUsers(office).coupons.push({ uid: user.uid, letter: goods.letter, goodsId: goods.id, time: office.seconds() })
}

export const isPddAuthorised = (office: Office, user: User | undefined) =>
  user !== undefined && platformUsers(office).pddAuthorised.includes(user.uid)

export function authorisePdd(office: Office, user: User) {
  if (!isPddAuthorised(office, user)) platformUsers(office).pddAuthorised.push(user.uid)
}
