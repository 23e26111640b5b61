import { md5 } from 'js-md5'
import { engine, H, storage, type Plain } from '@/engine/page'
import { isRecent, phoneNow } from './clock'
import { answerTo, isAnswer } from './request'

interface Attempt {
  mark: string
  time: number
}

/** By endpoint and by what was wished. They outlive their page: who got no answer may leave, come back and try again. */
type Attempts = Record<string, Attempt>

const key = 'attempts'

/** How long somebody who tries again means the same. The server remembers for longer. */
const patience = 10 * 60_000

export const newMark = () =>
  Array.from(crypto.getRandomValues(new Uint32Array(4)), (part) => part.toString(36)).join('-')

/** Not even a digest of a password stays on the phone: six digits are soon guessed. */
const hasPassword = (fields: Plain) => Object.keys(fields).some((name) => /password/i.test(name))

/** What is new with each try, though it asks for the same: the proof of the pay password, the mark of an order. */
const ofTheTry = { verifyToken: undefined, orderMark: undefined }

/** What the user wants by these fields: equal texts mean the same. */
export const wishOf = (fields: Plain) => md5(JSON.stringify([storage.get('uid'), { ...fields, ...ofTheTry }]))

const attempts = () => storage.get<Attempts>(key) ?? {}

const nameOf = (url: string, fields: Plain) => `${url} ${wishOf(fields)}`

/** The mark of a call to which no answer has come. */
export function unanswered(url: string, fields: Plain): string | undefined {
  const before = attempts()[nameOf(url, fields)]
  return before && isRecent(before.time, patience) ? before.mark : undefined
}

function markOf(url: string, fields: Plain): string {
  if (hasPassword(fields)) return newMark()
  const before = unanswered(url, fields)
  if (before) return before
  const attempt = { mark: newMark(), time: phoneNow() }
  storage.set(key, { ...attempts(), [nameOf(url, fields)]: attempt })
  return attempt.mark
}

/** What stands before the action: the same for what does something and for what takes it back. */
const topicOf = (name: string) => name.split('/')[0]

/**
 * Whoever got an answer sees by now how things stand, and wants something new with the next call. That holds for all that
 * is done with the same things: goods that are added, removed and added again have to be there. What has a `wish` of its
 * own, such as a payment, stands by itself.
 */
export function settle(url: string, wish?: Plain) {
  const isOver = (name: string) => (wish ? name === nameOf(url, wish) : topicOf(name) === topicOf(url))
  const others = Object.entries(attempts()).filter(([name]) => !isOver(name))
  storage.set(key, Object.fromEntries(others))
}

/**
 * Calls the server for a change, with a mark by which it knows the call again. The same call keeps its mark until an
 * answer has come, so that what is asked twice is done once. `wish` is what makes it the same, where the fields also tell
 * what the call itself changes, such as the balance. Whoever leaves meanwhile has it finished all the same.
 */
export const attempt = <T>(
  url: string,
  method: string,
  fields: Plain,
  wish?: Plain,
  callMark = markOf(url, wish ?? fields),
) => engine.finish(tryOnce<T>(url, method, { ...fields, callMark }, wish))

async function tryOnce<T>(url: string, method: string, fields: Plain, wish?: Plain) {
  const answer = await answerTo<T>(url, method, fields)
  // A session that is over says nothing of what an earlier try has done, nor does a busy server.
  if (isAnswer(answer)) settle(url, wish)
  // It may have been done, and nobody was there to see it: whoever shows what it changes looks again.
  if (!answer || !engine.isOpen()) H.sendEvent('unanswered')
  return answer
}
