import { serverSeconds, type GoodsRecord, type Value } from '@/core'
import type { StoreContacts } from '../stores/record'

/**
 * Where an order stands: 1 awaits payment; 2 is paid; 3 is on its way; 4 was received, or used at a shop nearby; 5 is
 * over; 20 was never paid.
 */
export type OrderStatus = 1 | 2 | 3 | 4 | 5 | 20

/** An order of the mall or of a shop nearby, as its buyer reads it. Times are Unix seconds, amounts are yuan. */
export interface MallOrderRecord {
  id: Value
  /** The number of all that was ordered at once, and this order's own. */
  goods_order: string
  goods_sonorder: string
  uid: Value
  status: OrderStatus
  /** How a complaint about the order stands, in words; empty without one. */
  refunds_status: string
  refund_record: Value
  /** 1: the money can be asked back before the goods have come. */
  is_refund?: Value
  /** Until then the buyer can complain. */
  dealing_time: Value
  comment_status: Value
  /** 0: the buyer can still ask for more time. */
  is_delay?: Value
  /** When the receipt confirms itself, and what time it is now on the server. */
  automatic_time: Value
  time?: Value
  create_time: Value
  paymen_time?: Value
  transact_type?: string

  title: string
  img: string
  goods_attr: string
  total_num: Value
  price: Value
  /** What the buyer earns by it. */
  expected: Value
  goods: GoodsRecord & { id?: Value; goods_id: Value }

  store_id: Value
  shop_name: string
  shop_logo: string
  manage?: StoreContacts & { shop_name?: string; address?: string; mobile?: string }

  total_price: Value
  total_postage: Value
  moneyStatus?: Value
  balance_deduction: Value
  scoreStatus?: Value
  score?: Value
  integral_deduction: Value
  coupon_price: Value
  /** 1 for goods, 2 for a shop, 3 for everything. */
  coupon_type?: Value
  pay_price: Value

  address: string
  address_name: string
  address_mobile: string
  mark?: string
  /** The last news of the parcel. */
  logistics?: { status: string; time: string }

  /* What only shops nearby have. */
  /** 1: the buyer comes to the shop. Otherwise it delivers, by this time. */
  is_goshop?: Value
  delivery_time?: string
  /** What the buyer shows there, how often it was used, whether it still can be (1), and until when. */
  verify_password?: string
  verify_num?: Value
  isend?: Value
  end_time?: Value
  /** What one should know before one buys, as markup that is escaped as a whole. */
  instructions?: string
}

/** Complaints that came to nothing, or were taken back, leave an order as it was. */
const harmless = ['', '退款失败', '取消退款']

/** Whether nobody is arguing about an order, and nothing has come back. */
export const isUndisputed = ({ refunds_status }: MallOrderRecord) => harmless.includes(refunds_status || '')

/** Goods that went back, or were exchanged for others, close an order of the mall. */
export const isClosed = (order: MallOrderRecord) => !isUndisputed(order) && order.refunds_status !== '退款中'

/** Whether the buyer has never complained, or has taken it back: then they can do so. */
const hasNoCase = ({ refunds_status, refund_record }: MallOrderRecord) =>
  (!refunds_status || refunds_status === '取消退款') && !Number(refund_record)

/** Before the goods have come only the money can be asked back. */
export const canRefund = (order: MallOrderRecord) =>
  hasNoCase(order) && (order.status === 2 || order.status === 3) && Number(order.is_refund) > 0

export const canComplain = (order: MallOrderRecord) =>
  hasNoCase(order) && (order.status === 4 || order.status === 5) && serverSeconds() < Number(order.dealing_time)

const mallStates: Record<OrderStatus, string> = {
  1: '待付款',
  2: '待发货',
  3: '待收货',
  4: '已收货',
  5: '已完成',
  20: '已失效',
}

/** How an order of the mall reads in a list. */
export const mallState = (order: MallOrderRecord) => (isClosed(order) ? '交易关闭' : mallStates[order.status])

const localStates: Partial<Record<OrderStatus, string>> = { 1: '待付款', 2: '待使用', 3: '待使用', 5: '已完成' }

/** The same for one of a shop nearby; empty where there is nothing to say. */
export function localState({ refunds_status, status, comment_status }: MallOrderRecord): string {
  if (refunds_status && refunds_status !== '取消退款') return refunds_status
  if (status === 4) return Number(comment_status) === 1 ? '' : '待评价'
  return localStates[status] ?? ''
}
