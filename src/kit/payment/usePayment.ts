import { callServer, choose, fromCents, refreshUser, toCents, type Value } from '@/core'
import { engine, H, type Plain } from '@/engine/page'
import { useSubmit } from '../submit'
import { payOutside, type Outcome } from './providers'
import { paidBefore, paidWithin, underWay } from './under-way'
import { usePayPassword } from './usePayPassword'

/** How one pays, by the codes that pages and server use: 0 within the app, 1 with Alipay, 2 with WeChat Pay. */
export type PayWay = 0 | 1 | 2

interface Bill {
  /** What is left to pay, in yuan. */
  amount: Value
  /** What the call of the chosen way gets. */
  fields: Plain
  /** What is paid for, where the fields also tell what a payment changes: the same is paid once, even if no answer came. */
  wish?: Plain
}

export interface Purchase extends Partial<Bill> {
  amount: Value
  /** The endpoint of each way. That of 0 takes the money itself, the others give an order for the provider to be paid. */
  calls: Partial<Record<PayWay, string>>
  /** What is bought, for the keypad. */
  title?: string
  /** The way, where the page has a choice of its own. Otherwise the user is asked, unless nothing is left to pay. */
  way?: PayWay
  /** What the user reads when the server refuses without a reason. */
  refusal?: string
  /** Balance or points of the user pay a part, so the pay password comes first. Paying within the app always asks. */
  isDeducted?: boolean
  /**
   * Makes the order once the user has agreed, for pages on which there is none before. It gets the proof of the password,
   * and gives what the server wants for it; nothing ends the payment.
   */
  order?: (verifyToken?: string) => Promise<Bill | undefined>
}

/** How a payment ended, and on which way. */
export interface PaymentResult {
  way: PayWay
  outcome: Outcome
}

const names: Record<PayWay, string> = { 0: 'balance', 1: 'alipay', 2: 'wechat' }

/** What came of an earlier try, when its answer got lost; `false` when there was none. */
async function earlier({ calls }: Purchase, wish: Plain): Promise<PaymentResult | false | undefined> {
  const outside = await paidBefore({ ...wish, call: calls[1] })
  if (outside !== false) return outside && { way: outside, outcome: 'paid' }
  const within = calls[0] ? await paidWithin(calls[0], wish) : false
  return within && { way: 0, outcome: 'paid' }
}

async function chooseWay({ calls, amount, way }: Purchase): Promise<PayWay | undefined> {
  if (way !== undefined) return way
  if (Number(amount) === 0 && calls[0]) return 0
  const missing = ([0, 1, 2] as const).filter((code) => !calls[code])
  return choose('layer/chose-pay', { noPay: missing.map((code) => names[code]).join() })
}

/**
 * Runs a payment from the choice of the way to its end, one at a time: the pay password where the user's own money moves,
 * the server's order, the provider.
 *
 *     const { pay, isPaying, keypad } = usePayment()
 *     const result = await pay({ calls: upgradeCalls, amount: 99, fields: { id } })
 *     if (result?.outcome === 'paid') H.closeWin()
 *
 *     <PayPassword v-bind="keypad" />
 *
 * Nothing comes back while there is nothing to tell: the user turned back before anything was asked of the server, or the
 * server didn't answer, which they have read. A refusal counts as failed; they have read the reason.
 */
export function usePayment() {
  const { keypad, askPassword } = usePayPassword()

  async function run(purchase: Purchase): Promise<PaymentResult | undefined> {
    const { calls, title, amount, fields = {}, isDeducted, order, refusal = '' } = purchase
    const chosen = await chooseWay(purchase)
    if (chosen === undefined) return
    if (chosen === 2 && !engine.partners.wechat.installed()) return void H.toast('未安装微信客户端')

    // Whoever pays again because no answer came hasn't got to, on whatever way.
    const before = !order && (await earlier(purchase, fields))
    if (before !== false) return before

    const isOwnMoney = isDeducted || (chosen === 0 && Number(amount) > 0)
    const verifyToken = isOwnMoney ? await askPassword({ title, money: amount }) : undefined
    if (isOwnMoney && !verifyToken) return

    // A proof is good for one call, which is that of the order where there is one to be made.
    const bill: Bill | undefined = order ? await order(verifyToken) : { amount, fields: { ...fields, verifyToken } }
    if (!bill) return
    const { wish = bill.fields } = bill
    const ordered = order ? await earlier(purchase, wish) : false
    if (ordered !== false) return ordered

    // The server has the last word on what is left to pay.
    const way = Number(bill.amount) === 0 && calls[0] ? 0 : chosen
    // Nobody pays anything else than what they have read.
    const wanted = { seenPrice: fromCents(toCents(amount)), ...bill.fields }
    // An order for a provider has to be the present one; what moves money itself is the same as before.
    const reply = await callServer(calls[way]!, wanted, 'POST', way === 0 ? wish : wanted)
    if (!reply) return
    if (reply.code !== 1) {
      H.toast(reply.msg || refusal)
      H.sendEvent('purchaseRefused')
      return { way, outcome: 'failed' }
    }
    if (way === 0) return { way, outcome: 'paid' }
    const payment = underWay({ ...wish, call: calls[1] }, way, reply.data)
    const outcome = await payOutside(way, reply.data)
    if (!outcome) return
    payment.settle()
    return { way, outcome }
  }

  const { isBusy: isPaying, submit: pay } = useSubmit(async (purchase: Purchase) => {
    const result = await run(purchase)
    // It may have changed the balance or raised the level.
    if (result?.outcome === 'paid') void engine.finish(refreshUser())
    // Whoever has left the page meanwhile would otherwise pay again.
    if (result?.outcome === 'paid' && !engine.isOpen()) H.toast('支付成功')
    return result
  })
  return { keypad, pay, isPaying }
}
