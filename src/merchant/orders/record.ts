import type { Value } from '@/core'
import type { MallOrderRecord } from '@/mall'
import type { StoreKind } from '../store'

/**
 * An order as its merchant sees it: also with the commission that the shop pays, and the anchor who sold it in a live
 * room.
 */
export interface SoldOrder extends Omit<MallOrderRecord, 'refunds_status'> {
  /** Whether there is an after-sale case. In the list of cases it is the state of a return as a text. */
  refunds_status: Value
  goods_id: Value
  commission: Value
  anchor_id?: Value
  anchor_name?: string
  anchor_common?: Value
  expire_time?: Value
  verify_password?: string
}

/** An after-sale case with its order, as in the merchant's list of open cases. */
export interface SoldCase extends SoldOrder {
  order_id: Value
  /** 0: a refund. 1: a return with a refund. 2: an exchange. */
  main_type: Value
  /**
   * The state as a text. Each kind of case has its own field: `refund_status`, `refunds_status` and `exchange_status`.
   */
  refund_status: string
  exchange_status: string
  /** Only cases have this field. */
  mall_refunds_status: Value
  /** 1: customer service is looking into the case. 2: it has decided. 0: it wasn't called. */
  is_intervention: Value
}

export type Row = SoldOrder & Partial<SoldCase>

/** The tabs of each shop's order list, with the server's codes. */
export const orderTabs: Record<StoreKind, [text: string, code: string][]> = {
  mall: [
    ['待付款', 'payment'],
    ['待发货', 'delivery'],
    ['已发货', 'shipped'],
    ['已完成', 'complete'],
    ['待处理退款', 'refund'],
  ],
  o2o: [
    ['待付款', 'payment'],
    ['待使用', 'delivery'],
    ['已完成', 'complete'],
    ['待处理退款', 'refund'],
  ],
}

const localStates: Partial<Record<number, string>> = {
  1: '待付款',
  2: '待使用',
  3: '待使用',
  4: '已完成',
  5: '已完成',
  20: '已失效',
}
const mallStates: typeof localStates = { ...localStates, 2: '待发货', 3: '已发货', 4: '已收货', 5: '已完成' }

/** The state of a case as a text. At local shops buyers can only ask for a refund. */
export function caseState(kind: StoreKind, claim: Partial<SoldCase>): string {
  const states = [claim.refund_status, String(claim.refunds_status ?? ''), claim.exchange_status]
  return states[kind === 'o2o' ? 0 : Number(claim.main_type)] ?? ''
}

/** Whether the shop has refused the case, or the buyer has withdrawn it. */
export const isDismissed = (state: string) => state.startsWith('拒绝') || state.startsWith('取消')

export const isReviewed = ({ comment_status }: Pick<SoldOrder, 'comment_status'>) => Number(comment_status) === 1

/** The state of an order or a case, as a text for lists. */
export function rowState(kind: StoreKind, row: Row): string {
  if (row.mall_refunds_status) return caseState(kind, row)
  if (kind === 'o2o') return localStates[row.status] ?? ''
  const state = mallStates[row.status] ?? ''
  const isOver = row.status === 4 || row.status === 5
  return isOver ? `${state},${isReviewed(row) ? '已' : '待'}评价` : state
}

/** The chosen values without the names of their groups: "颜色:红色;尺码:XXXL;" gives "红色 XXXL". */
export const choiceOf = (attr = '') => attr.replace(/[^;:]*:([^;]*);/g, '$1 ').trim()
