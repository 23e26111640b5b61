import type { Call } from '../endpoints.ts'
import { pictureAddress } from '../goods/records.ts'
import { yuan } from '../money.ts'
import { caseSummary } from '../trade/case-texts.ts'
import { caseOf, goodsOfOrder, isReviewed, isValid, rest, spent, total } from '../trade/orders.ts'
import type { Order, State } from '../trade/state.ts'
import { mallCard } from '../wares/records.ts'
import { traceOf } from './parcels.ts'
import { findStore } from '../wares/shelves.ts'
import { stockOfAll } from '../wares/stock.ts'

const numbers: Record<Exclude<State, 'refunded'>, number> = {
  open: 1,
  paid: 2,
  shipped: 3,
  received: 4,
  done: 5,
  void: 20,
}

/** The app's number for the state of an order. A refunded order keeps the number that it had before. */
export function statusOf({ state, since }: Order): number {
  if (state !== 'refunded') return numbers[state]
  return numbers[since.received ? 'received' : since.shipped ? 'shipped' : 'paid']
}

const means = { balance: '余额/积分', wechat: '微信', alipay: '支付宝' }

/** The goods of an order, for links to their page and for the choice of another variant. */
export function orderedGoods(call: Call, order: Order) {
  const goods = goodsOfOrder(call.office, order)
  const store = findStore(call.office, order.store)
  return {
    ...(goods && { ...mallCard(call, goods), stock: stockOfAll(call.office, goods) }),
    id: order.goodsId,
    goods_id: order.goodsId,
    shop_type: order.source,
    title: order.title,
    img: pictureAddress(call, order.picture),
    attr: order.choice,
    app_key: store?.chat.key ?? '',
    service_id: store?.chat.agent ?? '',
  }
}

/** A user's income from an order, in cents. */
export const expectedBy = ({ incomes }: Pick<Order, 'incomes'>, uid: number | undefined) =>
  incomes.reduce((all, income) => all + (income.uid === uid ? income.amount : 0), 0)

const money = ({ sum, couponType }: Order) => ({
  price: yuan(sum.price),
  total_price: yuan(sum.goods),
  total_postage: yuan(sum.postage),
  balance_deduction: yuan(sum.balance),
  moneyStatus: sum.balance ? 1 : 0,
  integral_deduction: yuan(sum.points),
  score: sum.points,
  scoreStatus: sum.points ? 1 : 0,
  coupon_price: yuan(sum.coupon),
  coupon_type: couponType ?? 0,
  pay_price: yuan(rest(sum)),
  order_price: yuan(total(sum)),
})

/** Deadlines of an order in seconds. Only the one for its present state is set. */
const deadlines = ({ state, due = 0 }: Order, canReturn: boolean) => ({
  expire_time: state === 'open' ? due : 0,
  automatic_time: state === 'shipped' ? due : 0,
  dealing_time: state === 'received' && canReturn ? due : 0,
})

const voucherFields = ({ source, voucher }: Order, now: number) =>
  source === 'O' && voucher
    ? {
        verify_password: voucher.code,
        verify_num: voucher.used,
        isend: voucher.until > now ? 1 : 0,
        end_time: voucher.until,
        is_goshop: voucher.pickUp ? 1 : 0,
      }
    : {}

/** An order of the mall or of a local shop, for buyer and merchant. */
export function orderRecord(call: Call, order: Order) {
  const { office } = call
  const store = findStore(call.office, order.store)
  const trace = traceOf(office, order)
  const canReturn = !goodsOfOrder(office, order)?.grants
  return {
    id: order.id,
    goods_order: order.number,
    goods_sonorder: order.part,
    uid: order.uid,
    status: statusOf(order),
    comment_status: isReviewed(office, order) ? 1 : 0,
    is_delay: order.isExtended ? 1 : 0,
    is_refund: (order.state === 'paid' || order.state === 'shipped') && canReturn ? 1 : 0,
    ...deadlines(order, canReturn),
    time: office.seconds(),
    create_time: order.since.open,
    paymen_time: order.since.paid ?? 0,
    transact_type: order.means ? means[order.means] : '',

    title: order.title,
    img: pictureAddress(call, order.picture),
    goods_attr: order.choice,
    goods_id: order.goodsId,
    goods: orderedGoods(call, order),
    total_num: order.count,
    ...money(order),

    store_id: order.store,
    shop_name: store?.name,
    shop_logo: store && pictureAddress(call, store.logo),
    manage: store && {
      shop_name: store.name,
      address: store.address,
      mobile: store.mobile,
      app_key: store.chat.key,
      service_id: store.chat.agent,
    },
    address: order.receiver?.address,
    address_name: order.receiver?.name,
    address_mobile: order.receiver?.mobile,
    mark: order.note ?? '',
    delivery_time: store?.delivery,
    ...(trace && { logistics: trace.events[0] ?? { status: '商家已发货，等待揽收', time: '' } }),
    ...voucherFields(order, office.seconds()),
  }
}

/** The app shows this total as the refund. At local shops it is what the buyer gave. */
export const localTotal = (order: Order) => (order.source === 'O' ? { total_price: yuan(spent(order)) } : {})

/** An order for its buyer. */
export const buyerRecord = (call: Call, order: Order) => ({
  ...orderRecord(call, order),
  ...localTotal(order),
  refunds_status: caseSummary(call.office, order),
  refund_record: caseOf(call.office, order)?.id ?? 0,
  // Cancelled and refunded orders earn nothing.
  expected: yuan(isValid(order) ? expectedBy(order, order.uid) : 0),
})
