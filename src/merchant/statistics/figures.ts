/*
 * Pairs the labels shown to merchants with the names of statistics fields. Four one-entry lists
 * are spread into both the order table and the counter table, so a change to one of them reaches
 * all three tabs.
 */
import type { Value } from '@/core'

/** The statistics of a period. */
export interface Statistics {
  /**
   * A field can be absent here, so code that looks one up has to allow for `undefined`.
   */
  summary: Partial<Record<string, Value>>
  /** One value for each label of the chart. */
  barchart: Partial<Record<string, Value[]>>
}

type Named = [name: string, field: string][]

const price: Named = [['下单金额', 'order_price']]
const buyers: Named = [['付款人数', 'order_payment_renshu']]
const payments: Named = [['付款订单数', 'order_payment_num']]
const paid: Named = [['付款金额', 'order_payment_price']]

/**
 * The order of the entries counts, which is why the shared lists are spread in between: `price`
 * comes fourth of twelve.
 */
const ofOrders: Named = [
  ['下单人数', 'order_renshu'],
  ['订单数', 'order_num'],
  ['下单件数', 'order_goodsnum'],
  ...price,
  ['有效订单数', 'order_effective_num'],
  ...buyers,
  ...payments,
  ['付款件数', 'order_payment_goodsnum'],
  ...paid,
  ['客单价', 'order_payment_unitprice'],
  ['维权订单数', 'order_refund_num'],
  ['退款金额', 'order_refund_price'],
]

const ofCounter: Named = [
  ...[...price, ...buyers, ...payments, ...paid],
  ['余额抵扣', 'order_price_deduction'],
  ['积分抵扣', 'order_score_deduction'],
]

/** The statistics for local shops, for the mall and for payments at the counter. */
export const kinds: { tab: string; title: string; figures: Named }[] = [
  { tab: 'O2O数据', title: 'O', figures: ofOrders },
  { tab: '自营数据', title: 'M', figures: ofOrders },
  { tab: '线下数据', title: 'D', figures: ofCounter },
]

/**
 * These labels are written out again, so renaming one in `paid`, `buyers` or `payments` doesn't
 * change it here.
 */
export const lines = [
  { name: '付款金额', field: 'order_payment_price', color: '#ff454d' },
  { name: '付款人数', field: 'order_payment_renshu', color: '#f68e31' },
  { name: '付款订单数', field: 'order_payment_num', color: '#19e789' },
]
