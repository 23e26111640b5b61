import type { User } from '../accounts/users.ts'
import { slice, type Office } from '../office.ts'
import type { Goods } from './catalogue.ts'
import type { Letter } from './platforms.ts'

/** A coupon that was taken on a platform, by a user or by people who came by the user's link. */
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

/** All coupons that were taken. */
export const couponsTaken = (office: Office): readonly CouponTaking[] => platformUsers(office).coupons

/** Records that a coupon was taken now. Each user has one record for each goods, with the latest time. */
export function noteCoupon(office: Office, { uid }: User, { coupon, letter, id: goodsId }: Goods) {
  if (!coupon) return
  const { coupons } = platformUsers(office)
  const known = coupons.find((taken) => taken.uid === uid && taken.letter === letter && taken.goodsId === goodsId)
  if (known) known.time = office.seconds()
  else coupons.push({ uid, letter, goodsId, time: office.seconds() })
}

export const isPddAuthorised = (office: Office, user: User | undefined) =>
  user !== undefined && platformUsers(office).pddAuthorised.includes(user.uid)

export function authorisePdd(office: Office, user: User) {
  if (!isPddAuthorised(office, user)) platformUsers(office).pddAuthorised.push(user.uid)
}
