import type { Value } from '@/core'
import type { MallOrderRecord } from '@/mall'
import type { StoreKind } from '../store'

/** An order as the shop reads it: what it pays for the buyer, and who sold it in a live room. */
export interface SoldOrder extends Omit<MallOrderRecord, 'refunds_status'> {
  /** Whether there is a complaint; in the list of complaints how one about sending goods back stands. */
  refunds_status: Value
  goods_id: Value
  commission: Value
  anchor_id?: Value
  anchor_name?: string
  anchor_common?: Value
  expire_time?: Value
  verify_password?: string
}

/** A complaint with its order, as the list of those that wait for the merchant has it. */
export interface SoldCase extends SoldOrder {
  order_id: Value
  /** 0 the money back, 1 goods and money back, 2 other goods. */
  main_type: Value
  /** How it stands, in words: the three kinds have a field each. */
  refund_status: string
  exchange_status: string
  /** Only complaints have it. */
  mall_refunds_status: Value
  /** 1: customer service is looking into it. Anything else but nothing: it has decided. */
  is_intervention: Value
}

export type Row = SoldOrder & Partial<SoldCase>

/** What the tabs of each shop's list ask the server for. */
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

/** How a complaint stands. Buyers of a shop nearby can only ask for their money. */
export function caseState(kind: StoreKind, one: Partial<SoldCase>): string {
  const states = [one.refund_status, String(one.refunds_status ?? ''), one.exchange_status]
  return states[kind === 'o2o' ? 0 : Number(one.main_type)] ?? ''
}

/** Whether a complaint came to nothing: the shop said no, or the buyer took it back. */
export const isDismissed = (state: string) => state.startsWith('拒绝') || state.startsWith('取消')

export const isReviewed = ({ comment_status }: Pick<SoldOrder, 'comment_status'>) => Number(comment_status) === 1

/** How an order of the list stands, or the complaint about it. */
export function rowState(kind: StoreKind, row: Row): string {
  if (row.mall_refunds_status) return caseState(kind, row)
  if (kind === 'o2o') return localStates[row.status] ?? ''
  const state = mallStates[row.status] ?? ''
  const isOver = row.status === 4 || row.status === 5
  return isOver ? `${state},${isReviewed(row) ? '已' : '待'}评价` : state
}

/** The chosen values alone: "颜色:红色;尺码:XXXL;" reads 红色 XXXL. */
export const choiceOf = (attr = '') => attr.replace(/[^;:]*:([^;]*);/g, '$1 ').trim()
