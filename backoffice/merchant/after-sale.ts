import { isLongAddress, longAddress } from '../accounts/address-book.ts'
import { uploadsIn } from '../core/uploads.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { caseRecord } from '../mall/after-sale.ts'
import { merchantRecord } from '../mall/order-moves.ts'
import { soldOrder } from '../mall/order-access.ts'
import { courierById, couriers } from '../mall/parcels.ts'
import { step, type Details, type StepName } from '../trade/cases.ts'
import { caseText } from '../trade/case-texts.ts'
import { findOrder, isBeingJudged, isOpen, merchantOf } from '../trade/orders.ts'
import { trade, type Case } from '../trade/state.ts'
import { usualCourier } from './shipping.ts'

const gone = '售后单不存在'

/** The case with the call's `id`, if the caller's shop has sold the order. */
function namedCase(call: UserCall): Case | undefined {
  const claim = trade(call.office).cases.find(({ id }) => id === Number(call.fields.id))
  return claim && soldOrder(call, String(claim.order)) ? claim : undefined
}

/** A case with its order, as a row of the merchant's lists. */
function row(call: UserCall, claim: Case) {
  const order = findOrder(call.office, claim.order)!
  const sold = merchantRecord(call, order)
  // In these rows `refunds_status` is a text. In records of orders it is 1 if there is a case.
  const text = { refunds_status: caseText(claim), mall_refunds_status: 1 }
  return { ...sold, ...caseRecord(call, order, claim), ...text, create_time: sold.create_time }
}

const answer = (problem: string | undefined, message: string) => (problem ? refuse(problem) : ok('', message))

/** Makes an endpoint that takes one step in a case. */
const stepping = (name: StepName, message: string, details: (call: UserCall) => Details = () => ({})) =>
  forUser((call) => {
    const claim = namedCase(call)
    return claim ? answer(step(call.office, claim, name, details(call)), message) : refuse(gone)
  })

const longest = 500
const tooLong = refuse(`内容不能超过${longest}字`)

/** The merchant agrees or refuses. If the buyer has returned the goods, agreeing refunds the payment. */
const decision = forUser((call) => {
  const { isagree, refundReason = '', image, return_linkman, return_mobile, return_address, ...fields } = call.fields
  const claim = namedCase(call)
  if (!claim) return refuse(gone)
  if (isagree !== '2') {
    if (!refundReason.trim()) return refuse('请填写拒绝理由')
    if (refundReason.length > longest) return tooLong
    const facts: Details['facts'] = [['理由', refundReason]]
    return answer(step(call.office, claim, 'refuse', { facts, pictures: uploadsIn(image) }), '已拒绝')
  }
  if (claim.kind === 'refund' || claim.state === 'returned')
    return answer(step(call.office, claim, claim.state === 'returned' ? 'refund' : 'agree'), '操作成功')

  if (!return_linkman || !return_mobile || !return_address) return refuse('请填写收货地址')
  const note = fields.return_goods_reason || '无'
  if (note.length > longest) return tooLong
  const returnTo = { name: return_linkman, mobile: return_mobile, address: return_address }
  if (isLongAddress(returnTo)) return longAddress
  return answer(step(call.office, claim, 'agree', { returnTo, facts: [['备注', note]] }), '操作成功')
})

/** Makes an endpoint for the latest case of an order, also if the buyer has withdrawn it. `id` is the field with the order. */
const details = (id: string) =>
  forUser((call) => {
    const order = soldOrder(call, call.fields[id])
    const claim = order && trade(call.office).cases.findLast((each) => each.order === order.id)
    return claim ? ok(row(call, claim)) : refuse(gone)
  })

export const merchantCases = endpoints({
  /** The open cases of one of the merchant's shops. */
  'mall_merchant_order/refundList': forUser((call) => {
    const { office, user, fields } = call
    const source = fields.type === 'o2o' ? 'O' : 'Z'
    const open = trade(office).cases.filter((claim) => {
      const order = findOrder(office, claim.order)
      return order && isOpen(claim) && order.source === source && merchantOf(office, order) === user
    })
    return page(open.reverse(), fields, 20, (claim) => row(call, claim))
  }),

  'mall_merchant_order/refundData': details('id'),
  'mall_merchant_order/refundDetails': details('orderid'),

  'mall_merchant_refund_order/operation': decision,
  'mall_merchant_refund_order/o2oOperation': decision,
  'mall_merchant_refund_order/orderRefund': stepping('refund', '退款成功'),
  'mall_merchant_refund_order/o2oOrderRefund': stepping('refund', '退款成功'),
  'mall_merchant_refund_order/receiving': stepping('takeBack', '确认收货成功'),

  /** The merchant's only reply after the buyer has asked customer service to examine a refusal. */
  'mall_merchant_refund_order/replyReason': forUser((call) => {
    const { office, fields } = call
    const claim = namedCase(call)
    if (!claim || !isBeingJudged(claim) || claim.answer) return refuse('当前无需回复')
    if (!fields.reply?.trim()) return refuse('请填写回复')
    if (fields.reply.length > longest) return tooLong
    claim.answer = fields.reply
    const facts: Details['facts'] = [['回复', claim.answer]]
    const pictures = uploadsIn(fields.img)
    claim.steps.push({ by: 'merchant', title: '商家回复了客服', facts, pictures, time: office.seconds() })
    return ok('', '回复成功')
  }),

  'mall_merchant_refund_order/shipments': forUser((call) => {
    const claim = namedCase(call)
    if (!claim) return refuse(gone)
    const receiver = claim.receiver ?? findOrder(call.office, claim.order)!.receiver
    return ok({
      refund_order: {
        ...row(call, claim),
        second_name: receiver?.name,
        second_mobile: receiver?.mobile,
        second_address: receiver?.address,
        second_logistics: usualCourier(call.office, call.user)?.id ?? '',
      },
      expressage: couriers,
    })
  }),

  'mall_merchant_refund_order/exchange': forUser((call) => {
    const { office, fields } = call
    const claim = namedCase(call)
    if (!claim) return refuse(gone)
    const courier = courierById(fields.logistics)
    const number = (fields.waybill ?? '').trim().slice(0, 40)
    if (!courier) return refuse('请选择物流公司')
    if (!number) return refuse('请填写物流单号')
    const replacement = { courier: courier.express_name, number, sent: office.seconds() }
    return answer(step(office, claim, 'resend', { replacement }), '发货成功')
  }),
})
