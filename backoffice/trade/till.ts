import { takePayProof } from '../accounts/pay-password.ts'
import { confidential, forUser, ok, refuse, type ServerReply, type UserCall } from '../endpoints.ts'
import { cents } from '../money.ts'
import { balance } from './books.ts'
import { payNothing, preparePayment } from './pay.ts'
import type { Purchase, service } from './services.ts'
import { tooMuchUnpaid } from './unpaid.ts'

/**
 * The three calls by which users pay for a service. `read` returns what a call asks for, or the reason why that isn't
 * possible.
 *
 *     const { alipay, wechat, balance } = till(recharge, ({ fields }) => ({ title: '短信100条', price: 500, data }))
 */
export function till<T>(order: ReturnType<typeof service<T>>, read: (call: UserCall) => Purchase<T> | string) {
  const selling = (pay: (call: UserCall, purchase: Purchase<T>) => ServerReply) =>
    confidential(
      forUser((call) => {
        const purchase = read(call)
        if (typeof purchase === 'string') return refuse(purchase)
        const { seenPrice } = call.fields
        // The price has changed since the user saw it.
        return seenPrice && cents(seenPrice) !== purchase.price
          ? refuse('商品价格已更新，请重新下单')
          : pay(call, purchase)
      }),
    )

  const through = (means: 'alipay' | 'wechat') =>
    selling(({ office, user }, purchase) => {
      const problem = tooMuchUnpaid(office, user, [1])
      if (problem) return refuse(problem)
      const payment = preparePayment(office, [order(office, user, purchase)!], means)
      return payment ? ok(payment[means]) : refuse('支付失败')
    })

  return {
    alipay: through('alipay'),
    wechat: through('wechat'),
    balance: selling(({ office, user, fields }, purchase) => {
      if (balance(office, user) < purchase.price) return refuse('余额不足')
      if (!takePayProof(office, user, fields.verifyToken)) return refuse('请输入支付密码')
      const placed = order(office, user, { ...purchase, balance: purchase.price })
      return placed && payNothing(office, [placed]) ? ok('', '购买成功') : refuse('余额不足')
    }),
  }
}
