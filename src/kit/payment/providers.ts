import { aliPayPlus, askFully, isOn, wxPay, type Value, type WxPayParams } from '@/core'

/** Who takes money outside the app, by the codes of the ways to pay. */
export type PaymentProvider = 1 | 2

export type Outcome = 'paid' | 'cancelled' | 'failed'

const alipayOutcomes: Partial<Record<string, Outcome>> = { 9000: 'paid', 6001: 'cancelled' }

/** Hands an order to its provider. A reply may be good and yet hold nothing that can be paid. */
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

/** Whether the money for an order has come in. Without an answer nobody knows, and the user has read so. */
export async function isPaid(order: unknown): Promise<boolean | undefined> {
  const reply = await askFully<Value>('outside_pay/isPaid', { order: textOf(order) }, 'POST')
  return reply && isOn(reply.data)
}

/**
 * Has an order paid at its provider. A payment that seems to have failed may have lost its answer, so the server has the
 * last word. Nothing comes back when it can't be asked.
 */
export async function payOutside(way: PaymentProvider, order: unknown): Promise<Outcome | undefined> {
  const outcome = await providers[way](order)
  if (outcome !== 'failed' || !order) return outcome
  const hasCome = await isPaid(order)
  if (hasCome !== undefined) return hasCome ? 'paid' : 'failed'
}
