import { askFully, isOn, isRecent, phoneNow, settle, unanswered, wishOf, type Value } from '@/core'
import { storage, type Plain } from '@/engine/page'
import { isPaid, type Provider } from './providers'

/** What was handed to a provider last, as long as nobody knows how that ended. */
interface UnderWay {
  wish: string
  way: Provider
  order: unknown
  time: number
}

const key = 'payment'

/** So long somebody who pays for the same means the same. */
const patience = 10 * 60_000

/** Remembers a payment until `settle` is called. It outlives its page, and the app. */
export function underWay(fields: Plain, way: Provider, order: unknown) {
  storage.set(key, { wish: wishOf(fields), way, order, time: phoneNow() } satisfies UnderWay)
  return { settle: () => storage.remove(key) }
}

/** Whether the same was paid before, and how. Without an answer nobody knows, and the user has read so. */
export async function paidBefore(fields: Plain): Promise<Provider | false | undefined> {
  const before = storage.get<UnderWay>(key)
  if (before?.wish !== wishOf(fields) || !isRecent(before.time, patience)) return false
  const hasCome = await isPaid(before.order)
  if (hasCome === undefined) return
  storage.remove(key)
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
  if (isDone) settle(call)
  return isDone
}
