import { askFully, forgetAttempts, identityOfCall, isOn, isRecent, phoneNow, markOfLostCall, type Value } from '@/core'
import { storage, type Plain } from '@/engine/page'
import { isPaid, type PaymentProvider } from './providers'

/** A payment that was passed to a provider, and whose result isn't known yet. */
interface UnderWay {
  way: PaymentProvider
  order: unknown
  time: number
}

/** By the identity of what is paid for, as the user may pay for something else in between. */
type Payments = Record<string, UnderWay>

const key = 'payments'

/** Within this many milliseconds, a second payment for the same thing is taken for a repetition of the first. */
const keptFor = 10 * 60_000

/** Remembers a payment, or forgets it if `payment` is left out. */
function note(identity: string, payment?: UnderWay) {
  const others = Object.entries(storage.get<Payments>(key) ?? {}).filter(
    ([other, { time }]) => other !== identity && isRecent(time, keptFor),
  )
  storage.set(key, Object.fromEntries(payment ? [...others, [identity, payment]] : others))
}

/** Remembers a payment until `settle` is called, also after the page or the app was closed. */
export function underWay(fields: Plain, way: PaymentProvider, order: unknown) {
  const identity = identityOfCall(fields)
  note(identity, { way, order, time: phoneNow() })
  return { settle: () => note(identity) }
}

/**
 * Tells whether an earlier payment for the same thing has succeeded, and at which provider. `undefined` if the server
 * didn't answer. Then a toast says so.
 */
export async function paidBefore(fields: Plain): Promise<PaymentProvider | false | undefined> {
  const identity = identityOfCall(fields)
  const before = storage.get<Payments>(key)?.[identity]
  if (!before || !isRecent(before.time, keptFor)) return false
  const hasCome = await isPaid(before.order)
  if (hasCome === undefined) return
  note(identity)
  return hasCome && before.way
}

/** Tells whether an earlier payment within the app has succeeded. `call` is the endpoint that takes the money. */
export async function paidWithin(call: string, fields: Plain): Promise<boolean | undefined> {
  const mark = markOfLostCall(call, fields)
  if (!mark) return false
  const reply = await askFully<Value>('outside_pay/isPaid', { call, mark }, 'POST')
  if (!reply) return
  const isDone = isOn(reply.data)
  // Without a result the mark is kept: the earlier call may still arrive, and the next one must count as the same.
  if (isDone) forgetAttempts(call, fields)
  return isDone
}
