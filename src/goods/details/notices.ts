import type { Value } from '@/core'
import { maskedName } from '@/kit'

/** A user who has just taken the coupon or bought the goods. */
export interface BuyerNotice {
  name: string
  image: string
  /** Seconds since then. */
  time: Value
  type?: 'order' | 'coupon'
}

function ago(time: Value): string {
  const seconds = Number(time)
  if (Number.isNaN(seconds)) return '1秒'
  return seconds < 60 ? `${seconds}秒` : `${Math.ceil(seconds / 60)}分`
}

/** The text of a notice. Without a `type`, `hasCoupon` decides whether it speaks of a coupon or of a purchase. */
export const noticeText = ({ name, time, type }: BuyerNotice, hasCoupon: boolean) =>
  `${maskedName(name)} ${ago(time)}前${(type ? type === 'coupon' : hasCoupon) ? '领取了该商品优惠券' : '购买了该商品'}`
