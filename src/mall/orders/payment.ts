import { H } from '@/engine/page'
import { openPage, type Value } from '@/core'
import type { PaymentResult } from '@/kit'

/** Where something is bought: in the operator's mall, or in a shop nearby. */
export type ShopKind = 'mall' | 'o2o'

/** What pays an order, by the way to pay. */
export const callsFor = (kind: ShopKind) => ({
  0: `o2o_mall_order_payment/${kind === 'mall' ? 'successOnLine' : 'o2oSuccessOnLine'}`,
  1: 'o2o_mall_order_payment/getOrderInfo',
  2: 'o2o_mall_order_payment/wxgetOrderInfo',
})

/** Shows how a payment ended, in place of the window in which it began. */
export function showResult({ way, outcome }: PaymentResult, type: ShopKind | 'down', goods_order: Value) {
  const ret = outcome === 'paid' ? 'success' : 'err'
  openPage('o2o-mall/operate-status', { type, ret, goods_order, payType: way })
  H.closeWin()
}
