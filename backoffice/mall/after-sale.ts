/*
 * Serves the after-sale calls of the mall: buyers open a case for an order, move it on, read it
 * and call customer service in. Handlers look up the order for the caller first and then, unless
 * they are opening a case, its case through caseOf; a missing one ends the call with a refusal.
 * The state changes happen in openCase, step and callService, which return a text when they
 * object, and that text is the refusal the buyer sees. For reading, caseRecord lays out the case
 * as a whole and stepRecord one entry of its history.
 */
import { isLongAddress, longAddress } from '../accounts/address-book.ts'
import { userByUid } from '../accounts/users.ts'
import { absolute, avatarAddress } from '../core/addresses.ts'
import { uploadsIn } from '../core/uploads.ts'
import { escaped } from '../drawing/svg.ts'
import { endpoints, forUser, ok, refuse, tooLong, type UserCall } from '../endpoints.ts'
import { pictureAddress } from '../goods/records.ts'
import { yuan } from '../money.ts'
import { caseText } from '../trade/case-texts.ts'
import { addressFact, step, type Details, type StepName } from '../trade/cases.ts'
import { isShopClosed } from '../trade/closed-shops.ts'
import { commissionOf } from '../trade/moves.ts'
import { caseOf, isBeingJudged, rest, spent } from '../trade/orders.ts'
import { openCase } from '../trade/requests.ts'
import { callService } from '../trade/customer-service.ts'
import type { Case, CaseKind, CaseStep, Order } from '../trade/state.ts'
import { boughtOrder, ownOrder } from './order-access.ts'
import { orderedGoods, orderRecord } from './order-records.ts'
import { courierByName, couriers, traceOf } from './parcels.ts'
import { findStore } from '../wares/shelves.ts'

/** The app numbers the kinds of cases by their place here. */
const kinds: CaseKind[] = ['refund', 'return', 'exchange']

const noCase = '售后单不存在'

/** 0: customer service wasn't called. 1: it is looking into the case. 2: it has decided, or the case has ended before. */
const interventionOf = (claim: Case) => (claim.calls ? (isBeingJudged(claim) ? 1 : 2) : 0)

/** A case with its order, for buyer and merchant. */
export function caseRecord(call: UserCall, order: Order, claim: Case) {
  const { sum } = order
  const text = caseText(claim)
  // These fields come from the order's own record, so a case shows the same title, price and
  // status as the order does.
  const { status, title, img, total_num, price, goods_order, goods_sonorder } = orderRecord(call, order)
  // `refund_balance` holds the rest of the sum while `refund_amount` holds its balance, so the two
  // are easily swapped. The fields of the replacement's logistics and of the return address are
  // absent, not empty, until the case has them. A closed shop's return address is left out even if
  // the case has one.
  return {
    id: claim.id,
    order_id: order.id,
    main_type: kinds.indexOf(claim.kind),
    // The app reads a different field for each kind.
    refund_status: claim.kind === 'refund' ? text : '',
    refunds_status: claim.kind === 'return' ? text : '',
    exchange_status: claim.kind === 'exchange' ? text : '',
    reasons_refund: claim.reason,
    refund_price: yuan(spent(order)),
    refund_balance: yuan(rest(sum)),
    refund_amount: yuan(sum.balance),
    refund_points: yuan(sum.points),
    refund_num: order.count,
    refund_img: claim.pictures.join(','),
    goods_attr: claim.kind === 'exchange' ? claim.wanted : order.choice,
    goods: orderedGoods(call, order),
    ...(claim.replacement && { logistics: traceOf(call.office, order)?.events[0] }),
    ...(claim.returnTo &&
      !isShopClosed(call.office, order) && {
        return_linkman: claim.returnTo.name,
        return_mobile: claim.returnTo.mobile,
        return_address: claim.returnTo.address,
      }),
    // The parcel in which the buyer returns the goods.
    logistics_company: claim.parcel?.courier ?? '',
    waybill: claim.parcel?.number ?? '',
    reason: claim.parcel?.note ?? '',
    create_time: claim.time,
    mall_create_time: claim.time,
    status,
    title,
    img,
    total_num,
    price,
    goods_order,
    goods_sonorder,
    commission: yuan(commissionOf(order)),
    is_intervention: interventionOf(claim),
    intervention_num: claim.calls,
    intervention_shop_reply: claim.answer ?? '',
  }
}

/** The name and the picture of the party that made a step. */
function partyIn(call: UserCall, order: Order, by: CaseStep['by']) {
  // Both parties are looked up from the order, not from the caller, so buyer and merchant see the
  // same names in the history.
  const store = findStore(call.office, order.store)
  const buyer = userByUid(call.office, order.uid)
  if (by === 'merchant' && store) return { name: store.name, avatar: pictureAddress(call, store.logo) }
  if (by === 'buyer' && buyer) return { name: buyer.username, avatar: absolute(call.siteUrl, buyer.avatar) }
  // Also the fallback for a step of the buyer or merchant whose account or store isn't found.
  return { name: '平台客服', avatar: absolute(call.siteUrl, avatarAddress('deer', 20)) }
}

/**
 * The facts are sent as HTML, one paragraph each, such as 物流单号：123. Buyers type some of these
 * texts, so each is escaped before it is wrapped. The address fact is dropped for a closed shop,
 * in line with caseRecord.
 */
const stepRecord = (call: UserCall, order: Order, { by, title, facts, pictures, time }: CaseStep) => ({
  ...partyIn(call, order, by),
  create_time: time,
  content: facts
    .filter(([name]) => name !== addressFact || !isShopClosed(call.office, order))
    .map(([name, text]) => `<p>${escaped(`${name}：${text}`)}</p>`)
    .join(''),
  images: pictures,
  title,
})

/**
 * Makes an endpoint that opens a case. `kind` is only the default, as the call may name another.
 */
const request = (kind: CaseKind, message: string) =>
  forUser((call) => {
    const { orderid, couse = '', explain = '', refund_img, goods_attr, ...fields } = call.fields
    const order = boughtOrder(call, orderid)
    if (!order) return refuse('订单不存在')
    if (!couse) return refuse('请选择原因')
    // A long explanation is refused, whereas a long reason is cut to 100 characters below.
    if (explain.length > 500) return tooLong
    // "2" gives an exchange. A missing number or one beyond the list gives no entry, so the
    // endpoint's own kind applies.
    const wanted = kinds[Number(fields.main_type)] ?? kind
    const { address_name: name = '', address_mobile: mobile = '', address = '' } = fields
    // Checked for each kind of case, although only an exchange uses the address.
    if (isLongAddress({ name, mobile, address })) return longAddress
    // Only an exchange carries the wanted choice and a receiver. Without a name in the call, the
    // replacement goes to the receiver of the order, and the mobile and address of the call are
    // ignored.
    const problem = openCase(call.office, order, {
      kind: wanted,
      reason: couse.slice(0, 100),
      explanation: explain,
      pictures: uploadsIn(refund_img),
      ...(wanted === 'exchange' && { wanted: goods_attr, receiver: name ? { name, mobile, address } : order.receiver }),
    })
    return problem ? refuse(problem) : ok('', message)
  })

/** An endpoint by which buyers move the latest case of an order on. */
const stepping = (name: StepName, message: string, details: (call: UserCall) => Details | string = () => ({})) =>
  forUser((call) => {
    const order = boughtOrder(call, call.fields.orderid)
    const claim = order && caseOf(call.office, order)
    if (!claim) return refuse(noCase)
    // `details` returns a text if the buyer's input is incomplete. The case is then left as it is,
    // because `step` isn't called.
    const more = details(call)
    const problem = typeof more === 'string' ? more : step(call.office, claim, name, more)
    return problem ? refuse(problem) : ok('', message)
  })

export const afterSale = endpoints({
  'mall_refund_order/orderRefund': request('refund', '提交成功'),
  'mall_refund_order/o2oOrderRefund': request('refund', '提交成功'),
  'mall_refund_order/cancelRefund': stepping('withdraw', '取消成功'),
  'mall_refund_order/confirmReceipt': stepping('accept', '确认收货成功'),

  /** The buyer enters the parcel in which the goods go back. */
  'mall_refund_order/deliverGoods': stepping('send', '提交成功', ({ office, fields }) => {
    const { logistics_company: courier = '', waybill: number = '', reason = '', refund_img } = fields
    // The courier must be one that courierByName knows, so free text is refused.
    if (!courierByName(courier) || !number) return '请填写物流信息'
    // The parcel is what caseRecord shows later, with the note as its `reason`. The facts and
    // pictures go to `step` as well, and an empty note adds no fact.
    return {
      parcel: { courier, number: number.slice(0, 40), note: reason, sent: office.seconds() },
      facts: [['物流公司', courier], ['物流单号', number], ...(reason ? [['说明', reason] as [string, string]] : [])],
      pictures: uploadsIn(refund_img),
    }
  }),

  'mall_refund_order/refundDetails': forUser((call) => {
    const order = boughtOrder(call, call.fields.orderid)
    const claim = order && caseOf(call.office, order)
    return claim ? ok(caseRecord(call, order, claim)) : refuse(noCase)
  }),

  'mall_refund_order/dispute': forUser((call) => {
    const order = ownOrder(call, call.fields.orderid)
    const claim = order && caseOf(call.office, order)
    // `map` makes a new array, so reversing it puts the last step first without changing the order
    // in the case itself.
    return claim ? ok(claim.steps.map((each) => stepRecord(call, order, each)).reverse()) : refuse(noCase)
  }),

  'mall_refund_order/applyIntervention': forUser((call) => {
    const { orderid, explain = '', refund_img } = call.fields
    const order = boughtOrder(call, orderid)
    const claim = order && caseOf(call.office, order)
    if (!claim) return refuse(noCase)
    const pictures = uploadsIn(refund_img)
    // Spaces alone don't count as an explanation, and the pictures are counted after uploadsIn has
    // read the field. Text beyond 200 characters is cut, not refused.
    if (!explain.trim() || !pictures.length) return refuse('请填写说明并上传凭证')
    const problem = callService(call.office, claim, explain.slice(0, 200), pictures)
    return problem ? refuse(problem) : ok('', '申请成功，请等待客服处理')
  }),

  'mall_merchant_order/express': () => ok(couriers),
})
