import { H } from '@/engine/page'
import { openPage, type Value } from '@/core'
import type { PaymentResult } from '@/kit'

/** Where the user buys: in the operator's mall or at a local shop. */
export type ShopKind = 'mall' | 'o2o'

/** The endpoints that pay an order, by `PayWay`. */
export const callsFor = (kind: ShopKind) => ({
  0: `o2o_mall_order_payment/${kind === 'mall' ? 'successOnLine' : 'o2oSuccessOnLine'}`,
  1: 'o2o_mall_order_payment/getOrderInfo',
  2: 'o2o_mall_order_payment/wxgetOrderInfo',
})

/** Opens the page with the result of a payment, and closes the window in which the user paid. */
export function showResult({ way, outcome }: PaymentResult, type: ShopKind | 'down', goods_order: Value) {
  const ret = outcome === 'paid' ? 'success' : 'err'
  openPage('o2o-mall/operate-status', { type, ret, goods_order, payType: way })
  H.closeWin()
}
