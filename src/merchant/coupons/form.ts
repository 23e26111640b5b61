import { largestOffset, type MallCoupon } from '@/mall'
import { toCents, type Value } from '@/core'

/** The form for a merchant's coupon. */
interface CouponForm {
  name: string
  /** 1: for goods. 2: for the shop. 0: not chosen yet. */
  type: number
  goods_id: string
  store_id: Value
  number: string
  user_number: string
  least_price: string
  offset_price: string
  start_time: number
  end_time: number
  status: Value
}

const sixDays = 518_400

/** The midnight at which the day of this time begins, in seconds. */
const dayOf = (seconds: number) => new Date(seconds * 1000).setHours(0, 0, 0, 0) / 1000

export const newCoupon = (store_id: Value, now: number): CouponForm => ({
  name: '',
  type: 0,
  goods_id: '',
  store_id,
  number: '',
  user_number: '',
  least_price: '',
  offset_price: '',
  start_time: now,
  end_time: dayOf(now + sixDays),
  status: 1,
})

export const formOf = (coupon: MallCoupon): CouponForm => {
  const text = (value: Value | undefined) => String(value ?? '')
  return {
    name: coupon.name,
    type: Number(coupon.type),
    goods_id: text(coupon.goods_id),
    status: coupon.status ?? 1,
    store_id: coupon.store_id ?? '',
    number: text(coupon.number),
    user_number: text(coupon.user_number),
    least_price: text(coupon.least_price),
    offset_price: text(coupon.offset_price),
    start_time: Number(coupon.start_time),
    end_time: Number(coupon.end_time),
  }
}

export const isComplete = (coupon: CouponForm) =>
  Boolean(coupon.name.trim() && coupon.type && coupon.offset_price && coupon.least_price) &&
  [coupon.number, coupon.user_number, coupon.start_time, coupon.end_time].every((value) => Number(value) > 0)

/**
 * The typed `offset_price`, but at most the allowed share of `least_price`. Without a `least_price` there is no limit
 * yet.
 */
export function withinShare({ least_price: least, offset_price: offset }: CouponForm, share: number): string {
  const most = largestOffset(least, share)
  return toCents(least) && toCents(offset) > toCents(most) ? most : offset
}
