import { takePayProof } from '../accounts/pay-password.ts'
import { confidential, endpoints, forUser, ok, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import { recordsIn } from '../fields.ts'
import { ordersOf } from '../trade/orders.ts'
import { payNothing, preparePayment } from '../trade/pay.ts'
import type { Means, Order } from '../trade/state.ts'

/** The user's orders that a call names: all with one number, or some of them. */
function namedOrders({ office, user, fields }: UserCall): Order[] {
  const parts = new Set(recordsIn(fields, 'data').map(({ goods_sonorder }) => goods_sonorder))
  return ordersOf(office, user).filter(
    ({ number, part }) => number === fields.goods_order && (!parts.size || parts.has(part)),
  )
}

/**
 * Balance and points were taken when the order was placed, so no password is needed. If the app sends a proof, it has
 * to be valid.
 */
const isProved = ({ office, user, fields: { verifyToken } }: UserCall) =>
  !verifyToken || takePayProof(office, user, verifyToken)

/** `again` is the reply if everything is paid already. */
const paying = (answer: (call: UserCall, orders: Order[]) => ServerReply, again = refuse('订单已支付')) =>
  confidential(
    forUser((call) => {
      const named = namedOrders(call)
      const orders = named.filter(({ state }) => state === 'open')
      if (!orders.length) return named.some(({ state }) => state === 'paid') ? again : refuse('订单已失效')
      return isProved(call) ? answer(call, orders) : refuse('请输入支付密码')
    }),
  )

const paid = ok('', '支付成功')

const nothingToPay = paying(
  ({ office }, orders) => (payNothing(office, orders) ? paid : refuse('订单还有未付金额')),
  paid,
)

const through = (means: Means & ('alipay' | 'wechat')) =>
  paying(({ office }, orders) => {
    const payment = preparePayment(office, orders, means)
    return payment ? ok(payment[means]) : refuse('订单无需支付')
  })

export const payments = endpoints({
  'o2o_mall_order_payment/successOnLine': nothingToPay,
  'o2o_mall_order_payment/o2oSuccessOnLine': nothingToPay,
  'o2o_mall_order_payment/getOrderInfo': through('alipay'),
  'o2o_mall_order_payment/wxgetOrderInfo': through('wechat'),
})
