import { reactive } from 'vue'
import { H, paramOf } from '@/engine/page'
import { confirm, openPage, pelDoajaxRequestVux, send } from '@/core'
import { useOrder } from './useOrder'

/** The kind of the case in `refunds_status`, as the case's page expects it: 1 to 3, or 0 if unknown. */
const caseType = (state: string) => ['退款', '退货', '换货'].findIndex((kind) => state.startsWith(kind)) + 1

/** An order of the mall, with the buyer's actions. */
export function useMallOrder() {
  const { orderId, status } = paramOf('mall/mall-order-details')
  const page = useOrder('mall', orderId, status)
  const { once } = page

  const cancel = () =>
    once('cancel', async () => {
      if (!(await confirm({ content: '确认取消订单', btn: ['取消', '确认'] }))) return
      if (!(await send('mall_order/orderdele', { type: 'mall', order_id: orderId }, 'GET')))
        return void page.order.load()
      H.sendEvent('orderPaySuccess', { value: 'delete' })
      H.closeWin()
    })

  /** Errors aren't shown, because the server may have confirmed the receipt itself by now. */
  async function confirmReceipt() {
    await pelDoajaxRequestVux('mall_order_operation/confirmreceipt', 'GET', { orderid: orderId })
    await page.order.load()
  }

  /**
   * Opens the order's case if there is one. Otherwise it opens the refund form before the goods arrive, and the choice
   * of services after that.
   */
  function openCase() {
    const order = page.order.data!
    const { id, status, pay_price: money, refunds_status } = order
    if (refunds_status && refunds_status !== '取消退款') {
      const type = caseType(refunds_status)
      openPage('mall/refund-details', { orderId: id, type, details: order }, { name: 'mall-refund-details' })
    } else if (status === 2 || status === 3) {
      openPage('mall/refund-after-sale', { refundType: '0', goods: order, money }, { name: 'mall-refund' })
    } else {
      const param = { orderid: id, money, address: order, status: 'all' }
      openPage('mall/refund-service', param, { name: 'mall-refund-service' })
    }
  }

  return reactive({ ...page, cancel, confirmReceipt, openCase })
}
