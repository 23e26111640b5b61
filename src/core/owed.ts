import { engine, H, on, storage, type Plain } from '@/engine/page'
import { attempt, newMark } from './attempts'
import { phoneNow } from './clock'
import { uid } from './globals'
import { isAnswer } from './request'

/** A call that nobody can bring about again: a video was watched for it, or something ordered elsewhere. */
interface Owed {
  uid: string
  url: string
  method: string
  fields: Plain
  time: number
}

const key = 'owed'

/** So long the server knows the mark of such a call, in milliseconds. */
const patience = 30 * 86_400_000

/** By their marks, by which the server does each once. They outlive their page, and the app. */
const allOwed = () => storage.get<Record<string, Owed>>(key) ?? {}

/** Lays a call into the storage, where it stays until the server has answered. Gives the way to send it. */
export function owe<T>(url: string, method: string, fields: Plain) {
  const mark = newMark()
  const call = { uid: uid() || engine.lastUser(), url, method, fields, time: phoneNow() }
  if (call.uid) storage.set(key, { ...allOwed(), [mark]: call })
  return () => send<T>(mark, call)
}

async function send<T>(mark: string, { url, method, fields }: Owed) {
  const answer = await attempt<T>(url, method, { ...fields, isOwed: 1 }, fields, mark)
  if (isAnswer(answer)) storage.set(key, { ...allOwed(), [mark]: undefined })
  return answer
}

function sendAll() {
  const owed = Object.entries(allOwed()).filter(([, { time }]) => phoneNow() - time < patience)
  storage.set(key, Object.fromEntries(owed))
  for (const [mark, call] of owed) {
    if (call.uid !== uid()) continue
    // Nobody was there to see it.
    void send(mark, call).then((answer) => answer && H.sendEvent('unanswered'))
  }
}

/** Sends what is owed whenever that may go well: the page that began it may have been closed, and the app. */
export function watchOwed() {
  for (const news of ['online', 'viewappear', 'loginSuccessEvent'] as const) on(news, sendAll)
  sendAll()
}
