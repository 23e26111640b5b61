import type { User } from '../accounts/users.ts'
import type { Office } from '../office.ts'
import type { MallGoods } from '../wares/goods.ts'
import { nextId, trade, type Coupon, type Holding } from './state.ts'

export const holdingsOf = (office: Office, { uid }: User) =>
  trade(office).holdings.filter((holding) => holding.uid === uid)

/** Some coupons are offered anew each month with the same id. Only those of the present offer count. */
const isOf =
  ({ id, start }: Coupon) =>
  (holding: Holding) =>
    holding.coupon.id === id && holding.time >= start

/** How many pieces of a coupon a user has taken. */
export const taken = (office: Office, user: User, coupon: Coupon) =>
  holdingsOf(office, user).filter(isOf(coupon)).length

/** How many pieces of a coupon are left. */
export const couponsLeft = (office: Office, coupon: Coupon) =>
  coupon.count - trade(office).holdings.filter(isOf(coupon)).length

/** Gives a user a coupon. Returns how many more they may take, or `undefined` if they got none. */
export function takeCoupon(office: Office, user: User, coupon: Coupon): number | undefined {
  const { holdings } = trade(office)
  const left = coupon.each - taken(office, user, coupon)
  if (left <= 0 || couponsLeft(office, coupon) <= 0) return
  holdings.push({ id: nextId(holdings), uid: user.uid, coupon, time: office.seconds() })
  return left - 1
}

/** Whether a coupon can be used for these goods now. */
export const isGoodFor = (office: Office, { order, coupon }: Holding, { letter, id, store }: MallGoods) =>
  order === undefined &&
  coupon.letter === letter &&
  coupon.end >= office.seconds() &&
  (!coupon.goodsId || coupon.goodsId === id) &&
  (!coupon.storeId || coupon.storeId === store.id)
