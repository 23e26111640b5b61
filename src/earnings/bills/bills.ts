import { serverDate, type Value } from '@/core'
import { formatDateTime } from '@/kit'

/** A payment of the user. Amounts are yuan. */
export interface BillLine {
  id: Value
  /** The other party. */
  merchant_avatar?: string
  sname: string
  pay_uid: Value
  sid: Value
  type: Value
  paymode_type: Value
  balance_pay: Value
  score_pay: Value
  /** Unix seconds. */
  create_time: Value
  total_money: Value
  /** For the merchant who was paid: by whom, how much of it comes in, and what the buyer cost. */
  pay_username?: string
  user_avatar?: string
  reality_money?: Value
  commission?: Value
}

/** A payment in full. */
export interface BillDetails extends BillLine {
  coupon_price?: Value
  coupon_type?: Value
  order: string
  /** The provider's number. */
  running_water?: string
  /** What the buyer cost the merchant, in per cent. */
  commission_rate?: Value
}

const kinds = ['付费升级', '自营商场', 'O2O小店', '线下支付', '线上消费', '余额充值']

export const kindOf = ({ type }: BillLine) => kinds[Number(type) - 1] ?? ''

export const wayOf = ({ paymode_type }: BillLine) => ['余额/积分', '微信'][Number(paymode_type) - 1] ?? '支付宝'

/** When something was paid: today's by the clock, older ones by their date. */
export function paidAt(seconds: Value): string {
  const isToday = new Date(Number(seconds) * 1000).toDateString() === serverDate().toDateString()
  return isToday ? `今天${formatDateTime(seconds, 6)}` : formatDateTime(seconds, 2)
}

/** What all lists of payments show when there are none. */
export const noBills = { nodataTitle: '暂无账单记录', nodataIcon: '/image/bg/order-none.png' }
