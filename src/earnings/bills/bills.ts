import { serverDate, type Value } from '@/core'
import { formatDateTime } from '@/kit'

/** A payment of the user. Amounts are in yuan. */
export interface BillLine {
  id: Value
  /** The picture of the store. */
  merchant_avatar?: string
  /** The name of the store. */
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
  /** Only for the merchant: the name of the buyer. */
  pay_username?: string
  /** Only for the merchant: the picture of the buyer. */
  user_avatar?: string
  /** Only for the merchant: the money that the merchant gets. */
  reality_money?: Value
  /** Only for the merchant: the commission that the merchant pays. */
  commission?: Value
}

/** The details of a payment. */
export interface BillDetails extends BillLine {
  coupon_price?: Value
  coupon_type?: Value
  order: string
  /** The payment provider's number for the payment. */
  running_water?: string
  /** The merchant's commission, in per cent. */
  commission_rate?: Value
}

const kinds = ['付费升级', '自营商场', 'O2O小店', '线下支付', '线上消费', '余额充值']

export const kindOf = ({ type }: BillLine) => kinds[Number(type) - 1] ?? ''

export const wayOf = ({ paymode_type }: BillLine) => ['余额/积分', '微信'][Number(paymode_type) - 1] ?? '支付宝'

/** Formats the time of a payment. A payment of today gets the time of day, an older one its date. */
export function paidAt(seconds: Value): string {
  const isToday = new Date(Number(seconds) * 1000).toDateString() === serverDate().toDateString()
  return isToday ? `今天${formatDateTime(seconds, 6)}` : formatDateTime(seconds, 2)
}

/** The text and the picture for a list without payments. */
export const noBills = { nodataTitle: '暂无账单记录', nodataIcon: '/image/bg/order-none.png' }
