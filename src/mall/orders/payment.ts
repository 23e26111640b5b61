import { H } from '@/engine/page'
import { openPage, type Value } from '@/core'
import type { PaymentResult } from '@/kit'

/** What pays orders of the mall, by the way to pay. */
export const orderCalls = {
  0: 'o2o_mall_order_payment/successOnLine',
  1: 'o2o_mall_order_payment/getOrderInfo',
  2: 'o2o_mall_order_payment/wxgetOrderInfo',
} as const

/** Shows how a payment ended, in place of the window in which it began. */
export function showResult({ way, outcome }: PaymentResult, type: 'mall' | 'o2o', goods_order: Value) {
  const ret = outcome === 'paid' ? 'success' : 'err'
  openPage('o2o-mall/operate-status', { type, ret, goods_order, payType: way })
  H.closeWin()
}
