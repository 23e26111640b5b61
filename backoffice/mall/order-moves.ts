import { userByUid } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { escaped } from '../drawing/svg.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { commissionOf, move, type MoveName, type Party } from '../trade/moves.ts'
import { daysToUse, hasOpenCase, merchantOf } from '../trade/orders.ts'
import type { Order } from '../trade/state.ts'
import { handOver, orderBehind } from '../trade/vouchers.ts'
import { boughtOrder, ownOrder, soldOrder } from './order-access.ts'
import { buyerRecord, localTotal, orderRecord } from './order-records.ts'
import { parcelFor, parcelRecord } from './parcels.ts'
import { findStore } from '../wares/shelves.ts'

const gone = '订单不存在'

/** How much longer a buyer can wait with the receipt, in seconds. */
const extension = 3 * day

const answer = (problem: string | undefined, message: string) => (problem ? refuse(problem) : ok('', message))

const moving = (name: MoveName, by: Party, message: string, id: string) =>
  forUser((call) => {
    const order = boughtOrder(call, call.fields[id])
    return order ? answer(move(call.office, order, name, by), message) : refuse(gone)
  })

/** How to use a voucher of a local shop, as markup. */
const instructions = (office: Office, order: Order) => {
  const { hours = '', mobile = '' } = findStore(office, order.store) ?? {}
  const { until = 0 } = order.voucher ?? {}
  // After the payment the days stay the same, even if the merchant changes the goods.
  const days = until ? Math.round((until - order.since.paid!) / day) : daysToUse(office, order)
  const lines = [`付款后${days}天内有效，到店出示核销码即可使用。`, `营业时间 ${hours}`, `如需预约请致电 ${mobile}`]
  return escaped(lines.map((line) => `<p>${line}</p>`).join(''))
}

/** The record of an order for its merchant. */
export function merchantRecord(call: UserCall, order: Order) {
  const live = order.incomes.find(({ kind }) => kind === 'live')
  return {
    ...orderRecord(call, order),
    // After a refusal the order goes on as if there were no case.
    refunds_status: order.state === 'refunded' || hasOpenCase(call.office, order) ? 1 : 0,
    commission: yuan(commissionOf(order)),
    anchor_id: live ? order.live?.anchor : 0,
    anchor_name: live && userByUid(call.office, live.uid)?.username,
    anchor_common: yuan(live?.amount ?? 0),
  }
}

/**
 * Confirms the receipt. The app also calls this for merchants when the time is over, but the clock has done it by then.
 */
const confirmReceipt = forUser((call) => {
  const order = ownOrder(call, call.fields.orderid)
  if (!order) return refuse(gone)
  if (order.state === 'received' || order.state === 'done') return ok('', '确认收货成功')
  if (order.uid !== call.user.uid) return refuse('买家尚未确认收货')
  return answer(move(call.office, order, 'receive', 'buyer'), '确认收货成功')
})

export const orderMoves = endpoints({
  'mall_order/details': forUser((call) => {
    const order = ownOrder(call, call.fields.orderId)
    if (!order) return refuse(gone)
    const record = order.uid === call.user.uid ? buyerRecord(call, order) : merchantRecord(call, order)
    return ok({ ...record, instructions: order.source === 'O' ? instructions(call.office, order) : '' })
  }),

  'mall_order/orderdele': moving('cancel', 'buyer', '订单取消成功', 'order_id'),

  'mall_order_operation/confirmreceipt': confirmReceipt,
  'o2o_order_operation/confirmreceipt': confirmReceipt,

  'mall_order_operation/delayConfirmreceipt': forUser((call) => {
    const order = boughtOrder(call, call.fields.orderid)
    if (order?.state !== 'shipped' || order.isExtended) return refuse('该订单不能延长收货')
    order.isExtended = true
    order.due = (order.due ?? call.office.seconds()) + extension
    return ok('', '延长收货成功')
  }),

  'mall_order/logistics': forUser((call) => {
    const order = ownOrder(call, call.fields.orderid)
    if (!order) return refuse(gone)
    const chat = findStore(call.office, order.store)?.chat
    const side = order.uid === call.user.uid ? 'buyer' : 'merchant'
    const { parcel, from, to } = parcelFor(call.office, order, side)
    return ok({
      ...parcelRecord(call.office, parcel, from, to),
      app_key: chat?.key ?? '',
      service_id: chat?.agent ?? '',
    })
  }),

  /** The place of the shop of an order. */
  'mall_order/getLocation': forUser((call) => {
    const store = findStore(call.office, boughtOrder(call, call.fields.id)?.store)
    return store ? ok({ address: store.address, lng: String(store.lng), lat: String(store.lat) }) : refuse(gone)
  }),

  /** The order of a voucher, for the merchant of its shop. */
  'mall_order/codeorder': forUser((call) => {
    const { orderUid, orderPassword } = call.fields
    const order = orderBehind(call.office, orderUid, orderPassword)
    if (!order || merchantOf(call.office, order) !== call.user) return refuse('暂无订单')
    return order.state === 'refunded'
      ? refuse('订单已退款')
      : ok({ ...merchantRecord(call, order), ...localTotal(order) })
  }),

  /** Redeems the voucher of an order. */
  'mall_order/submit': forUser((call) => {
    const order = soldOrder(call, call.fields.orderid)
    return order?.voucher ? answer(handOver(call.office, order, 'merchant'), '核销成功') : refuse(gone)
  }),
})
