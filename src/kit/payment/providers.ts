import { aliPayPlus, askFully, isOn, wxPay, type Value, type WxPayParams } from '@/core'

/** Providers that take money outside the app, by the codes of `PayWay`. */
export type PaymentProvider = 1 | 2

export type Outcome = 'paid' | 'cancelled' | 'failed'

const alipayOutcomes: Partial<Record<string, Outcome>> = { 9000: 'paid', 6001: 'cancelled' }

/** Passes an order to its provider. The server's reply may lack an order that can be paid. */
const providers: Record<PaymentProvider, (order: unknown) => Promise<Outcome>> = {
  async 1(order) {
    if (typeof order !== 'string' || !order) return 'failed'
    return alipayOutcomes[(await aliPayPlus(order)).code] ?? 'failed'
  },
  async 2(order) {
    if (!(order as WxPayParams | null)?.orderId) return 'failed'
    const answer = await wxPay(order as WxPayParams)
    if (answer.status) return 'paid'
    return answer.code === -2 ? 'cancelled' : 'failed'
  },
}

const textOf = (order: unknown) => (typeof order === 'string' ? order : JSON.stringify(order))

/** Whether an order is paid. `undefined` if the server didn't answer. Then a toast says so. */
export async function isPaid(order: unknown): Promise<boolean | undefined> {
  const reply = await askFully<Value>('outside_pay/isPaid', { order: textOf(order) }, 'POST')
  return reply && isOn(reply.data)
}

/**
 * Lets the user pay an order at its provider. If the provider reports a failure, the server is asked, as the provider's
 * answer may have been lost. The result is `undefined` if the server doesn't answer.
 */
export async function payOutside(way: PaymentProvider, order: unknown): Promise<Outcome | undefined> {
  const outcome = await providers[way](order)
  if (outcome !== 'failed' || !order) return outcome
  const hasCome = await isPaid(order)
  if (hasCome !== undefined) return hasCome ? 'paid' : 'failed'
}
