import { H } from '@/engine/page'
import { send, useResource, type Value } from '@/core'
import { useOnce, usePayment } from '@/kit'
import { callsFor, showResult, type ShopKind } from './payment'
import type { MallOrderRecord } from './record'

/**
 * An order of the mall or of a local shop, with the actions that both have. `listedStatus` is its status in the list
 * from which the user came.
 */
export function useOrder(kind: ShopKind, orderId: Value, listedStatus?: Value) {
  const { busy, once } = useOnce<'cancel' | 'withdraw'>()
  const payment = usePayment()

  const order = useResource<MallOrderRecord>(
    'mall_order/details',
    { orderId, type: kind },
    {
      canVanish: true,
      // The status has changed since the list was loaded, so the list has to load again.
      onData({ status }, before) {
        const formerStatus = before?.status ?? listedStatus
        if (formerStatus !== undefined && String(formerStatus) !== String(status)) H.sendEvent(`${kind}OrderList`)
      },
    },
  )

  /** If balance or points pay a part of the order, the user enters the pay password first. */
  async function pay() {
    const { uid, title, goods_order, goods_sonorder, pay_price, balance_deduction, integral_deduction } = order.data!
    const { 0: payNothing, ...providers } = callsFor(kind)
    const result = await payment.pay({
      calls: { ...providers, ...(Number(pay_price) === 0 && { 0: payNothing }) },
      amount: pay_price,
      title,
      isDeducted: Number(balance_deduction) > 0 || Number(integral_deduction) > 0,
      fields: {
        uid,
        subject: title,
        type: kind,
        goods_order,
        pay_price,
        data: [{ goods_order, goods_sonorder, pay_price }],
      },
    })
    if (!result) return
    // The order may have been paid elsewhere, or its time is over. The page then shows that, below the server's message.
    const now = result.outcome === 'failed' ? await order.load() : undefined
    if (!now || now.status === 1) showResult(result, kind, goods_order)
  }

  const withdrawCase = () =>
    once('withdraw', async () => {
      const fields = { orderid: orderId, type: kind }
      // The shop may have decided in the meantime, so the page shows the present state.
      if (!(await send('mall_refund_order/cancelRefund', fields, 'GET'))) return void order.load()
      H.toast('取消成功')
      H.sendEvent(`${kind}OrderList`)
      H.closeWin()
    })

  return { order, busy, once, keypad: payment.keypad, isPaying: payment.isPaying, pay, withdrawCase }
}
