import { reactive } from 'vue'
import { expose, H, pageParam } from '@/engine/page'
import { confirm, openPage, pelDoajaxRequestVux, send, uid } from '@/core'
import { useOnce, usePayment, type PageStand } from '@/kit'
import { orderCalls, showResult } from './payment'
import type { MallOrderRecord } from './record'

/** Which sort of complaint an order's words tell of, as the page of the complaint wants to know. */
const caseType = (words: string) => ['退款', '退货', '换货'].findIndex((sort) => words.startsWith(sort)) + 1

/** One order of the mall, with all that its buyer can do about it. */
export function useOrder() {
  const { orderId } = pageParam
  const { busy, once } = useOnce<'cancel' | 'withdraw'>()
  const payment = usePayment()

  const state = reactive({ order: undefined as MallOrderRecord | undefined, stand: 'loading' as PageStand })

  async function load() {
    const fields = { orderId, uid: uid(), type: 'mall' }
    const reply = await pelDoajaxRequestVux<MallOrderRecord>('mall_order/details', 'GET', fields)
    if (!reply) return void (state.stand === 'loading' && (state.stand = 'silent'))
    state.order = reply.code === 1 ? reply.data : undefined
    state.stand = state.order ? 'known' : 'missing'
  }

  /** The pay password comes first when the order holds back balance or points. */
  async function pay() {
    const { uid, title, goods_order, goods_sonorder, pay_price, balance_deduction, integral_deduction } = state.order!
    const result = await payment.pay({
      calls: { 1: orderCalls[1], 2: orderCalls[2], ...(Number(pay_price) === 0 && { 0: orderCalls[0] }) },
      amount: pay_price,
      title,
      isDeducted: Number(balance_deduction) > 0 || Number(integral_deduction) > 0,
      fields: {
        ...{ uid, subject: title, type: 'mall', goods_order, pay_price },
        data: [{ goods_order, goods_sonorder, pay_price }],
      },
    })
    if (result) showResult(result, 'mall', goods_order)
  }

  const cancel = () =>
    once('cancel', async () => {
      if (!(await confirm({ content: '确认取消订单', btn: ['取消', '确认'] }))) return
      if (!(await send('mall_order/orderdele', { type: 'mall', order_id: orderId }, 'GET'))) return
      H.sendEvent('orderPaySuccess', { value: 'delete' })
      H.closeWin()
    })

  const withdrawCase = () =>
    once('withdraw', async () => {
      if (!(await send('mall_refund_order/cancelRefund', { uid: uid(), orderid: orderId }, 'GET'))) return
      H.toast('取消成功')
      H.sendEvent('mallOrderList')
      H.closeWin()
    })

  /** The server knows the time as well: it may have done so itself. */
  const confirmReceipt = () =>
    void pelDoajaxRequestVux('mall_order_operation/confirmreceipt', 'GET', { uid: uid(), orderid: orderId })

  /** Asks the money back before the goods have come, complains about goods that have, or shows how a complaint stands. */
  function openCase() {
    const order = state.order!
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

  // A case may have gone on while the buyer looked at it.
  expose({ pelDoviewappearEventListenerVux: load })
  void load()
  return reactive({
    ...{ state, busy, keypad: payment.keypad, isPaying: payment.isPaying },
    ...{ load, pay, cancel, withdrawCase, confirmReceipt, openCase },
  })
}
