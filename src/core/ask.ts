import { engine, H, next, type Plain } from '@/engine/page'
import { attempt } from './attempts'
import { owe } from './owed'
import { answerTo, isBusy, pelDoajaxRequestVux, type ServerReply } from './request'

export type Method = 'POST' | 'GET'

/** The message for a call without a reply. */
export const noReply = '网络不给力，请稍后重试'

type Answer<T> = ReturnType<typeof answerTo<T>>

/** Tells the user when no answer comes or the server is busy, as they can try again. */
async function tellNoReply<T>(call: Answer<T>): Promise<ServerReply<T> | undefined> {
  const reply = await call
  if (reply === 'session over') return
  if (reply && !isBusy(reply)) return reply
  H.toast(reply?.msg ?? noReply)
}

/** Passes on a good reply, and tells the user the reason of any other. */
function tellRefusal<T>(reply: ServerReply<T> | undefined) {
  if (reply?.code === 1) return reply
  if (reply) H.toast(reply.msg)
}

/**
 * Sends a change that the user waits for, and returns the whole reply. The change is made once, even if the user tries
 * several times until an answer comes. `send` is for callers that only need to know whether it worked. The default is
 * POST, so that the fields appear in no address and no log.
 */
export const callServer = <T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST', identity?: Plain) =>
  tellNoReply(attempt<T>(url, method, fields, identity))

/**
 * Sends a change that the user waits for. Resolves to the reply if it worked. Otherwise a toast says why, and the result
 * is `undefined`.
 *
 *     if (await send('user/payPassword', { password })) H.closeWin()
 */
export const send = async <T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST') =>
  tellRefusal(await callServer<T>(url, fields, method))

/** Loads something that the user waits for, and returns the whole reply. */
export const askFully = <T = unknown>(url: string, fields: Plain = {}, method: Method = 'GET') =>
  tellNoReply(answerTo<T>(url, method, fields))

/** Loads something that the user waits for, and returns its data. If that fails, a toast says why. */
export const ask = async <T>(url: string, fields: Plain = {}, method: Method = 'GET'): Promise<T | undefined> =>
  tellRefusal(await askFully<T>(url, fields, method))?.data

/** Loads something. Failures show no toast. */
export async function askQuietly<T>(url: string, fields: Plain = {}, method: Method = 'GET'): Promise<T | undefined> {
  const reply = await pelDoajaxRequestVux<T>(url, method, fields)
  return reply?.code === 1 ? reply.data : undefined
}

/** Sends a change. Failures show no toast. */
export async function sendQuietly<T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST') {
  const reply = await attempt<T>(url, method, fields)
  return reply === 'session over' ? undefined : reply
}

/**
 * Sends something that the user can't repeat, such as that they have watched a video. Without an answer it is sent
 * again as soon as there is a connection. If the page or the app is closed before, the main window sends it.
 */
export async function sendSurely<T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST') {
  const send = owe<T>(url, method, fields)
  let reply = await send()
  if (!reply && engine.device.facts.connectionType === 'none') await next('online')
  reply ??= await send()
  return reply === 'session over' ? undefined : reply
}
