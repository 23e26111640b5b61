import { callServer, choose, fromCents, refreshUser, toCents, type Value } from '@/core'
import { engine, H, type Plain } from '@/engine/page'
import { useSubmit } from '../submit'
import { payOutside, type Outcome } from './providers'
import { paidBefore, paidWithin, underWay } from './under-way'
import { usePayPassword } from './usePayPassword'

/** The ways to pay, by the server's codes: 0 is the balance, 1 Alipay, 2 WeChat Pay. */
export type PayWay = 0 | 1 | 2

interface Bill {
  /** The amount that is left to pay, in yuan. */
  amount: Value
  /** The fields for the endpoint of the chosen way. */
  fields: Plain
  /**
   * Identifies what is paid for, if `fields` also has something that changes with each try. Nothing is paid twice, even
   * if an answer was lost.
   */
  identity?: Plain
}

export interface Purchase extends Partial<Bill> {
  amount: Value
  /**
   * The endpoint of each way to pay. That of the balance takes the money; the others return an order for the provider.
   */
  calls: Partial<Record<PayWay, string>>
  /** The name of the goods, which the keypad shows. */
  title?: string
  /**
   * The way to pay, if the user has chosen it on the page. Left out, the user is asked, unless nothing is left to pay.
   */
  way?: PayWay
  /** The message for a refusal without a reason. */
  refusal?: string
  /**
   * A part is paid with the user's balance or points, so the pay password is needed. Payments from the balance always
   * need it.
   */
  isDeducted?: boolean
  /**
   * Places the order after the user has confirmed, on pages where it doesn't exist before. It gets the token of the
   * password check, and returns what is to be paid. `undefined` ends the payment.
   */
  order?: (verifyToken?: string) => Promise<Bill | undefined>
}

export interface PaymentResult {
  way: PayWay
  outcome: Outcome
}

const names: Record<PayWay, string> = { 0: 'balance', 1: 'alipay', 2: 'wechat' }

/**
 * The result of an earlier payment whose answer was lost. It is `false` if there was none, and `undefined` if it isn't
 * known.
 */
async function earlier({ calls }: Purchase, identity: Plain): Promise<PaymentResult | false | undefined> {
  const outside = await paidBefore({ ...identity, call: calls[1] })
  if (outside !== false) return outside && { way: outside, outcome: 'paid' }
  const within = calls[0] ? await paidWithin(calls[0], identity) : false
  return within && { way: 0, outcome: 'paid' }
}

async function chooseWay({ calls, amount, way }: Purchase): Promise<PayWay | undefined> {
  if (way !== undefined) return way
  if (Number(amount) === 0 && calls[0]) return 0
  const missing = ([0, 1, 2] as const).filter((code) => !calls[code])
  return choose('layer/chose-pay', { noPay: missing.map((code) => names[code]).join() })
}

/**
 * Runs a payment, one at a time: the user chooses the way, enters the pay password if their own money is spent, and
 * pays at the provider.
 *
 *     const { pay, isPaying, keypad } = usePayment()
 *     const result = await pay({ calls: upgradeCalls, amount: 99, fields: { id } })
 *     if (result?.outcome === 'paid') H.closeWin()
 *
 *     <PayPassword v-bind="keypad" />
 *
 * The result is `undefined` if the user went back before the server was asked, or if the server didn't answer. A
 * refusal counts as `failed`. The user has seen a message in both cases.
 */
export function usePayment() {
  const { keypad, askPassword } = usePayPassword()

  async function run(purchase: Purchase): Promise<PaymentResult | undefined> {
    const { calls, title, amount, fields = {}, isDeducted, order, refusal = '' } = purchase
    const chosen = await chooseWay(purchase)
    if (chosen === undefined) return
    if (chosen === 2 && !engine.partners.wechat.installed()) return void H.toast('未安装微信客户端')

    // An earlier payment whose answer was lost may have succeeded, maybe with another provider. Ask the server before
    // the user pays again.
    const before = !order && (await earlier(purchase, fields))
    if (before !== false) return before

    const isOwnMoney = isDeducted || (chosen === 0 && Number(amount) > 0)
    const verifyToken = isOwnMoney ? await askPassword({ title, money: amount }) : undefined
    if (isOwnMoney && !verifyToken) return

    // The token is valid for one call. If an order is placed, that call uses it.
    const bill: Bill | undefined = order ? await order(verifyToken) : { amount, fields: { ...fields, verifyToken } }
    if (!bill) return
    const { identity = bill.fields } = bill
    const ordered = order ? await earlier(purchase, identity) : false
    if (ordered !== false) return ordered

    // The server may have computed another amount, such as 0 after a deduction.
    const way = Number(bill.amount) === 0 && calls[0] ? 0 : chosen
    // The server refuses if the price isn't the one that the user has seen.
    const wanted = { seenPrice: fromCents(toCents(amount)), ...bill.fields }
    // Repeated payments from the balance count as the same call. For a provider, the server has to make an order with
    // the present fields.
    const reply = await callServer(calls[way]!, wanted, 'POST', way === 0 ? identity : wanted)
    if (!reply) return
    if (reply.code !== 1) {
      H.toast(reply.msg || refusal)
      H.sendEvent('purchaseRefused')
      return { way, outcome: 'failed' }
    }
    if (way === 0) return { way, outcome: 'paid' }
    const payment = underWay({ ...identity, call: calls[1] }, way, reply.data)
    const outcome = await payOutside(way, reply.data)
    if (!outcome) return
    payment.settle()
    return { way, outcome }
  }

  const { isBusy: isPaying, submit: pay } = useSubmit(async (purchase: Purchase) => {
    const result = await run(purchase)
    // The payment may have changed the balance or raised the level.
    if (result?.outcome === 'paid') void engine.finish(refreshUser())
    // Tells a user who has left the page, so that they don't pay again.
    if (result?.outcome === 'paid' && !engine.isOpen()) H.toast('支付成功')
    return result
  })
  return { keypad, pay, isPaying }
}
