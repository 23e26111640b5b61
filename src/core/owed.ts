import { engine, H, on, storage, type Plain } from '@/engine/page'
import { attempt, newMark } from './attempts'
import { phoneNow } from './clock'
import { uid } from './globals'
import { isAnswer } from './request'

/** A call that the user can't repeat: they have watched a video for it, or ordered something elsewhere. */
interface Owed {
  uid: string
  url: string
  method: string
  fields: Plain
  time: number
}

const key = 'owed'

/** For so many milliseconds the server remembers the mark of such a call. */
const keptFor = 30 * 86_400_000

/** The calls by their marks. They are stored, so that closing the page or the app doesn't lose them. */
const allOwed = () => storage.get<Record<string, Owed>>(key) ?? {}

/** Stores a call until the server has answered. Returns the function that sends it. */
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
  const owed = Object.entries(allOwed()).filter(([, { time }]) => phoneNow() - time < keptFor)
  storage.set(key, Object.fromEntries(owed))
  for (const [mark, call] of owed) {
    if (call.uid !== uid()) continue
    // The page of the call isn't open any more: other pages load again what it may have changed.
    void send(mark, call).then((answer) => answer && H.sendEvent('unanswered'))
  }
}

/** Sends all stored calls now, and whenever it may work again. For the main window. */
export function watchOwed() {
  for (const news of ['online', 'viewappear', 'loginSuccessEvent'] as const) on(news, sendAll)
  sendAll()
}
