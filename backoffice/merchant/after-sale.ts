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
import { findOrder, isOpen, merchantOf } from '../trade/orders.ts'
import { trade, type Case } from '../trade/state.ts'
import { usualCourier } from './shipping.ts'

const gone = '售后单不存在'

/** A case about something that the caller's shop sold. */
function namedCase(call: UserCall): Case | undefined {
  const one = trade(call.office).cases.find(({ id }) => id === Number(call.fields.id))
  return one && soldOrder(call, String(one.order)) ? one : undefined
}

/** A case with its order, as a row of the merchant's lists. */
function row(call: UserCall, one: Case) {
  const order = findOrder(call.office, one.order)!
  const sold = merchantRecord(call, order)
  // The rows have their text where orders tell whether there is a case at all.
  const text = { refunds_status: caseText(one), mall_refunds_status: 1 }
  return { ...sold, ...caseRecord(call, order, one), ...text, create_time: sold.create_time }
}

const answer = (problem: string | undefined, message: string) => (problem ? refuse(problem) : ok('', message))

const stepping = (name: StepName, message: string, details: (call: UserCall) => Details = () => ({})) =>
  forUser((call) => {
    const one = namedCase(call)
    return one ? answer(step(call.office, one, name, details(call)), message) : refuse(gone)
  })

/** As long as anything that people explain here. */
const longest = 500
const tooLong = refuse(`内容不能超过${longest}字`)

/** The merchant agrees or says no. Once the goods are back, agreeing means paying. */
const decision = forUser((call) => {
  const { isagree, refundReason = '', image, return_linkman, return_mobile, return_address, ...fields } = call.fields
  const one = namedCase(call)
  if (!one) return refuse(gone)
  if (isagree !== '2') {
    if (!refundReason.trim()) return refuse('请填写拒绝理由')
    if (refundReason.length > longest) return tooLong
    const facts: Details['facts'] = [['理由', refundReason]]
    return answer(step(call.office, one, 'refuse', { facts, pictures: uploadsIn(image) }), '已拒绝')
  }
  if (one.kind === 'refund' || one.state === 'returned')
    return answer(step(call.office, one, one.state === 'returned' ? 'refund' : 'agree'), '操作成功')

  if (!return_linkman || !return_mobile || !return_address) return refuse('请填写收货地址')
  const note = fields.return_goods_reason || '无'
  if (note.length > longest) return tooLong
  const returnTo = { name: return_linkman, mobile: return_mobile, address: return_address }
  if (isLongAddress(returnTo)) return longAddress
  return answer(step(call.office, one, 'agree', { returnTo, facts: [['备注', note]] }), '操作成功')
})

/** The latest case of an order. Merchants who have it open read that the buyer took it back. */
const details = (id: string) =>
  forUser((call) => {
    const order = soldOrder(call, call.fields[id])
    const one = order && trade(call.office).cases.findLast((each) => each.order === order.id)
    return one ? ok(row(call, one)) : refuse(gone)
  })

export const merchantCases = endpoints({
  /** The cases that aren't over yet. */
  'mall_merchant_order/refundList': forUser((call) => {
    const { office, user, fields } = call
    const source = fields.type === 'o2o' ? 'O' : 'Z'
    const open = trade(office).cases.filter((one) => {
      const order = findOrder(office, one.order)
      return order && isOpen(one) && order.source === source && merchantOf(office, order) === user
    })
    return page(open.reverse(), fields, 20, (one) => row(call, one))
  }),

  'mall_merchant_order/refundData': details('id'),
  'mall_merchant_order/refundDetails': details('orderid'),

  'mall_merchant_refund_order/operation': decision,
  'mall_merchant_refund_order/o2oOperation': decision,
  'mall_merchant_refund_order/orderRefund': stepping('refund', '退款成功'),
  'mall_merchant_refund_order/o2oOrderRefund': stepping('refund', '退款成功'),
  'mall_merchant_refund_order/receiving': stepping('takeBack', '确认收货成功'),

  /** What the merchant has to say when customer service looks into a refusal. Once. */
  'mall_merchant_refund_order/replyReason': forUser((call) => {
    const { office, fields } = call
    const one = namedCase(call)
    if (!one?.calls || one.isJudged || one.answer) return refuse('当前无需回复')
    if (!fields.reply?.trim()) return refuse('请填写回复')
    if (fields.reply.length > longest) return tooLong
    one.answer = fields.reply
    const facts: Details['facts'] = [['回复', one.answer]]
    const pictures = uploadsIn(fields.img)
    one.steps.push({ by: 'merchant', title: '商家回复了客服', facts, pictures, time: office.seconds() })
    return ok('', '回复成功')
  }),

  'mall_merchant_refund_order/shipments': forUser((call) => {
    const one = namedCase(call)
    if (!one) return refuse(gone)
    const receiver = one.receiver ?? findOrder(call.office, one.order)!.receiver
    return ok({
      refund_order: {
        ...row(call, one),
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
    const one = namedCase(call)
    if (!one) return refuse(gone)
    const courier = courierById(fields.logistics)
    const number = (fields.waybill ?? '').trim().slice(0, 40)
    if (!courier) return refuse('请选择物流公司')
    if (!number) return refuse('请填写物流单号')
    const replacement = { courier: courier.express_name, number, sent: office.seconds() }
    return answer(step(office, one, 'resend', { replacement }), '发货成功')
  }),
})
