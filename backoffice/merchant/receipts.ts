import { takePayProof } from '../accounts/pay-password.ts'
import { userByUid, type CounterRules, type User } from '../accounts/users.ts'
import { absolute, codeAddress } from '../core/addresses.ts'
import { confidential, endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { cents, percent, sum, yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { balance, points } from '../trade/books.ts'
import { payAtCounter, unpaidAt } from '../trade/counter.ts'
import { ordersOf } from '../trade/orders.ts'
import { payNothing, preparePayment, toPay } from '../trade/pay.ts'
import type { Order } from '../trade/state.ts'
import { tooMuchUnpaid } from '../trade/unpaid.ts'
import { merchantAccount } from './account.ts'

const defaultRules: CounterRules = { balance: 1, integral: 1, balance_bai: 20, integral_bai: 10 }

const rulesOf = ({ merchant }: User): CounterRules => merchant?.counter ?? defaultRules

const hasCounter = ({ merchant }: User) => merchant?.status === 1 && Boolean(merchant.o2oStoreId)

const noShop = '您还没有同城店铺'
const noPayee = '收款码已失效'
/** Merchants can't pay themselves, because they could turn their points into money. */
const noSelf = '不能向自己付款'

const isSwitch = (value: string) => value === '0' || value === '1'
const isShare = (value: string) => /^\d{1,3}(\.\d{1,2})?$/.test(value) && Number(value) <= 100
/** Checks a new value for a rule. */
const isValidFor: Record<keyof CounterRules, (value: string) => boolean> = {
  balance: isSwitch,
  integral: isSwitch,
  balance_bai: isShare,
  integral_bai: isShare,
}

/** The merchant whose code the payer has scanned. */
function payeeOf({ office, fields }: UserCall): User | undefined {
  const payee = userByUid(office, Number(fields.shopUid))
  return payee && hasCounter(payee) ? payee : undefined
}

/**
 * The balance and the points that a payer can use at a counter. Those that an unfinished payment there still holds count,
 * too: the next payment cancels it.
 */
function purses(office: Office, payer: User, payee: User) {
  const held = unpaidAt(office, payer, payee).map((order) => order.sum)
  return {
    balance: sum([balance(office, payer), ...held.map((one) => one.balance)]),
    points: sum([points(office, payer), ...held.map((one) => one.points)]),
  }
}

/** How much of an amount can be paid from the balance, and how much with points. In cents; a point is worth one. */
function mostOff(office: Office, payer: User, payee: User, price: number) {
  const rules = rulesOf(payee)
  const { balance, points } = purses(office, payer, payee)
  return {
    balance: rules.balance ? Math.min(percent(price, rules.balance_bai), balance) : 0,
    points: rules.integral ? Math.min(percent(price, rules.integral_bai), points) : 0,
  }
}

/**
 * Makes the order for a payment at a counter, or returns the reason to refuse it. If the phone got no reply and asks again,
 * it gets the same order.
 */
function counterOrder(call: UserCall): Order | string {
  const { office, user, fields } = call
  const mark = fields.orderMark || undefined
  const before = mark && ordersOf(office, user).find((order) => order.mark === mark)
  if (before) return before

  const payee = payeeOf(call)
  if (!payee) return noPayee
  if (payee === user) return noSelf
  const price = cents(fields.total_price)
  if (!price) return '请输入金额'
  const most = mostOff(office, user, payee, price)
  const fromBalance = Number(fields.surplus_price) > 0 ? most.balance : 0
  const fromPoints = Number(fields.score_price) > 0 ? Math.min(most.points, price - fromBalance) : 0
  // The payer has to pay the amount that the phone has shown.
  if (price - fromBalance - fromPoints !== cents(fields.money)) return '抵扣金额已更新，请重新扫码'
  const problem = tooMuchUnpaid(office, user, [1])
  if (problem) return problem
  if (fromBalance + fromPoints && !takePayProof(office, user, fields.verifyToken)) return '请输入支付密码'

  const order = payAtCounter(office, user, payee, { price, balance: fromBalance, points: fromPoints })
  if (!order) return '余额不足'
  order.mark = mark
  return order
}

const paying = (means?: 'alipay' | 'wechat') =>
  confidential(
    forUser((call) => {
      const order = counterOrder(call)
      if (typeof order === 'string') return refuse(order)
      if (order.state === 'void') return refuse('订单已失效')
      const isUnpaid = order.state === 'open' && toPay([order]) > 0
      if (!means) {
        if (isUnpaid) return refuse('订单还有未付金额')
        payNothing(call.office, [order])
        return ok('', '支付成功')
      }
      const payment = preparePayment(call.office, [order], means)
      return payment ? ok(payment[means]) : refuse('订单已支付')
    }),
  )

export const receipts = endpoints({
  /** The code that a merchant shows at the counter. With a price of 0 the payer enters the amount. */
  'mall_offline/paymentImg': forUser(({ user, siteUrl, fields }) => {
    if (!hasCounter(user)) return refuse(noShop)
    const { username, avatar } = merchantAccount(user)
    const price = yuan(cents(fields.price) ?? 0)
    const { host } = new URL(siteUrl)
    // The parts are separated by commas, so they can't contain any.
    const parts = [`MerchantMoneyCode${host}`, user.uid, user.merchant!.shopId, username, avatar, price]
    const text = parts.map((part) => String(part).replaceAll(',', ' ')).join()
    return ok({ code_img: absolute(siteUrl, codeAddress(text)) })
  }),

  /** Reads the rules for balance and points at the counter, or changes one of them. */
  'mall_tenants/downSet': forUser(({ user, fields: { edit, type = '', list = '' } }) => {
    if (!hasCounter(user)) return refuse(noShop)
    if (edit !== '1') return ok(rulesOf(user))
    if (!own(isValidFor, type)?.(list)) return refuse('输入内容不符合要求')
    user.merchant!.counter = { ...rulesOf(user), [type]: Number(list) }
    return ok('', '设置成功')
  }),

  'merchant_money_code/downpay': forUser((call) => {
    const { office, user } = call
    const payee = payeeOf(call)
    if (!payee) return refuse(noPayee)
    if (payee === user) return refuse(noSelf)
    const { balance, points } = purses(office, user, payee)
    return ok({
      ...rulesOf(payee),
      money: yuan(balance),
      score: points,
      inte: 0.01,
      shopname: merchantAccount(payee).username,
    })
  }),

  'merchant_money_code/pay': paying(),
  'merchant_money_code/zhipay': paying('alipay'),
  'merchant_money_code/wxpay': paying('wechat'),
})
