import { serverSeconds, type GoodsRecord, type Value } from '@/core'
import type { StoreContacts } from '../stores/record'

/**
 * The state of an order. 1: not paid yet. 2: paid. 3: sent. 4: received, or used at a local shop. 5: finished. 20:
 * cancelled, as it was never paid.
 */
export type OrderStatus = 1 | 2 | 3 | 4 | 5 | 20

/** An order of the mall or of a local shop, as its buyer sees it. Times are in Unix seconds, amounts in yuan. */
export interface MallOrderRecord {
  id: Value
  /** The number of the whole purchase. */
  goods_order: string
  /** The number of this order in the purchase. */
  goods_sonorder: string
  uid: Value
  status: OrderStatus
  /** The state of the after-sale case as a text. Empty if there is none. */
  refunds_status: string
  refund_record: Value
  /** 1: the buyer can ask for a refund before the goods arrive. */
  is_refund?: Value
  /** The buyer can open an after-sale case until this time. */
  dealing_time: Value
  comment_status: Value
  /** 0: the buyer can still extend the time for the receipt. */
  is_delay?: Value
  /** When the receipt is confirmed automatically. */
  automatic_time: Value
  /** The present time of the server. */
  time?: Value
  create_time: Value
  paymen_time?: Value
  transact_type?: string

  title: string
  img: string
  goods_attr: string
  total_num: Value
  price: Value
  /** What the buyer earns by the order. */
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
  /** 1: a coupon for goods. 2: for a shop. 3: for everything. */
  coupon_type?: Value
  pay_price: Value

  address: string
  address_name: string
  address_mobile: string
  mark?: string
  /** The latest news of the parcel. */
  logistics?: { status: string; time: string }

  /* The fields below are only for local shops. */
  /** 1: the buyer picks the goods up. Otherwise the shop delivers them. */
  is_goshop?: Value
  /** The hours in which the shop delivers. */
  delivery_time?: string
  /** The code of the voucher that the buyer shows at the shop. */
  verify_password?: string
  /** How often the voucher was used. */
  verify_num?: Value
  /** 1: the voucher is still valid. */
  isend?: Value
  /** Until when the voucher is valid. */
  end_time?: Value
  /** Notes for buyers, as escaped HTML. */
  instructions?: string
}

/** The states of cases that were refused or withdrawn. They don't change the order. */
const withoutEffect = ['', '退款失败', '取消退款']

/** Whether the order has no open case, and no refund, return or exchange was made. */
export const isUndisputed = ({ refunds_status }: MallOrderRecord) => withoutEffect.includes(refunds_status || '')

/** Whether a return or an exchange has closed an order of the mall. */
export const isClosed = (order: MallOrderRecord) => !isUndisputed(order) && order.refunds_status !== '退款中'

/** Whether the buyer can open a case: they have none yet, or have withdrawn it. */
const hasNoCase = ({ refunds_status, refund_record }: MallOrderRecord) =>
  (!refunds_status || refunds_status === '取消退款') && !Number(refund_record)

/** Whether the buyer can ask for a refund before the goods arrive. */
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

/** The state of an order of the mall, as a text for lists. */
export const mallState = (order: MallOrderRecord) => (isClosed(order) ? '交易关闭' : mallStates[order.status])

const localStates: Partial<Record<OrderStatus, string>> = { 1: '待付款', 2: '待使用', 3: '待使用', 5: '已完成' }

/** The state of an order of a local shop, as a text for lists. Empty if there is no text for it. */
export function localState({ refunds_status, status, comment_status }: MallOrderRecord): string {
  if (refunds_status && refunds_status !== '取消退款') return refunds_status
  if (status === 4) return Number(comment_status) === 1 ? '' : '待评价'
  return localStates[status] ?? ''
}
