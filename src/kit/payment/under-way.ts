import { askFully, isOn, isRecent, phoneNow, settle, unanswered, wishOf, type Value } from '@/core'
import { storage, type Plain } from '@/engine/page'
import { isPaid, type PaymentProvider } from './providers'

/** What was handed to a provider, as long as nobody knows how that ended. */
interface UnderWay {
  way: PaymentProvider
  order: unknown
  time: number
}

/** By what is paid for: somebody may pay for something else in between. */
type Payments = Record<string, UnderWay>

const key = 'payments'

/** So long somebody who pays for the same means the same. */
const patience = 10 * 60_000

/** Remembers a payment, or forgets it. */
function note(wish: string, payment?: UnderWay) {
  const others = Object.entries(storage.get<Payments>(key) ?? {}).filter(
    ([other, { time }]) => other !== wish && isRecent(time, patience),
  )
  storage.set(key, Object.fromEntries(payment ? [...others, [wish, payment]] : others))
}

/** Remembers a payment until `settle` is called. It outlives its page, and the app. */
export function underWay(fields: Plain, way: PaymentProvider, order: unknown) {
  const wish = wishOf(fields)
  note(wish, { way, order, time: phoneNow() })
  return { settle: () => note(wish) }
}

/** Whether the same was paid before, and how. Without an answer nobody knows, and the user has read so. */
export async function paidBefore(fields: Plain): Promise<PaymentProvider | false | undefined> {
  const wish = wishOf(fields)
  const before = storage.get<Payments>(key)?.[wish]
  if (!before || !isRecent(before.time, patience)) return false
  const hasCome = await isPaid(before.order)
  if (hasCome === undefined) return
  note(wish)
  return hasCome && before.way
}

/** The same for a payment within the app: `call` takes the money. */
export async function paidWithin(call: string, fields: Plain): Promise<boolean | undefined> {
  const mark = unanswered(call, fields)
  if (!mark) return false
  const reply = await askFully<Value>('outside_pay/isPaid', { call, mark }, 'POST')
  if (!reply) return
  const isDone = isOn(reply.data)
  // Otherwise it may still come, and is the same one when it is asked for again.
  if (isDone) settle(call, fields)
  return isDone
}
