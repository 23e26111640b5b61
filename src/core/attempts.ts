import { md5 } from 'js-md5'
import { engine, H, storage, type Plain } from '@/engine/page'
import { isRecent, phoneNow } from './clock'
import { answerTo, isAnswer } from './request'

/*
 * Calls that change something carry a mark, by which the server knows a call that it gets again. A call keeps its mark until
 * an answer has come: what is sent twice is done once.
 */

interface Attempt {
  mark: string
  time: number
}

/**
 * The calls without an answer, by endpoint and identity. They are stored: the user may leave the page, return and try again.
 */
type Attempts = Record<string, Attempt>

const key = 'attempts'

/** For so many milliseconds an equal call is taken for the same one. The server remembers marks for longer. */
const keptFor = 10 * 60_000

export const newMark = () =>
  Array.from(crypto.getRandomValues(new Uint32Array(4)), (part) => part.toString(36)).join('-')

/** Nothing about a password may be stored, not even a digest: six digits can be guessed from it. */
const hasPassword = (fields: Plain) => Object.keys(fields).some((name) => /password/i.test(name))

/** These fields differ in each try, although the call is the same. */
const ofTheTry = { verifyToken: undefined, orderMark: undefined }

/** What makes two calls the same: the user and the fields. */
export const identityOfCall = (fields: Plain) => md5(JSON.stringify([storage.get('uid'), { ...fields, ...ofTheTry }]))

const attempts = () => storage.get<Attempts>(key) ?? {}

const nameOf = (url: string, fields: Plain) => `${url} ${identityOfCall(fields)}`

/** The mark of an equal call that got no answer; `undefined` when there is none. */
export function markOfLostCall(url: string, fields: Plain): string | undefined {
  const before = attempts()[nameOf(url, fields)]
  return before && isRecent(before.time, keptFor) ? before.mark : undefined
}

function markOf(url: string, fields: Plain): string {
  if (hasPassword(fields)) return newMark()
  const before = markOfLostCall(url, fields)
  if (before) return before
  const attempt = { mark: newMark(), time: phoneNow() }
  storage.set(key, { ...attempts(), [nameOf(url, fields)]: attempt })
  return attempt.mark
}

/** The controller of an endpoint: its actions change the same things. */
const controllerOf = (name: string) => name.split('/')[0]

/**
 * Forgets the marks of this controller's calls, because one of them was answered. The next equal call is a new one, so that
 * "add, remove, add" adds twice. With an `identity`, as for payments, only the mark of that call is forgotten.
 */
export function forgetAttempts(url: string, identity?: Plain) {
  const isOver = (name: string) =>
    identity ? name === nameOf(url, identity) : controllerOf(name) === controllerOf(url)
  const others = Object.entries(attempts()).filter(([name]) => !isOver(name))
  storage.set(key, Object.fromEntries(others))
}

/**
 * Sends a call that changes something, with its mark. `identity` has the fields that make it the same call, if the others may
 * differ at the next try, such as the balance that the user sees. The call is finished even if its page is closed.
 */
export const attempt = <T>(
  url: string,
  method: string,
  fields: Plain,
  identity?: Plain,
  callMark = markOf(url, identity ?? fields),
) => engine.finish(tryOnce<T>(url, method, { ...fields, callMark }, identity))

async function tryOnce<T>(url: string, method: string, fields: Plain, identity?: Plain) {
  const answer = await answerTo<T>(url, method, fields)
  // When the session is over or the server is busy, nobody knows whether an earlier try has worked.
  if (isAnswer(answer)) forgetAttempts(url, identity)
  // The change may have been made, and no page has seen the answer: pages that show it load it again.
  if (!answer || !engine.isOpen()) H.sendEvent('unanswered')
  return answer
}
