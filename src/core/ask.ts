import { engine, H, next, type Plain } from '@/engine/page'
import { attempt } from './attempts'
import { owe } from './owed'
import { answerTo, isBusy, pelDoajaxRequestVux, type ServerReply } from './request'

export type Method = 'POST' | 'GET'

/** What the user reads when a call that they wait for gets no reply. */
export const noReply = '网络不给力，请稍后重试'

type Answer<T> = ReturnType<typeof answerTo<T>>

/** Says so when no answer comes, or a server only says that it is busy: the user can try again. */
async function told<T>(call: Answer<T>): Promise<ServerReply<T> | undefined> {
  const reply = await call
  if (reply === 'session over') return
  if (reply && !isBusy(reply)) return reply
  H.toast(reply?.msg ?? noReply)
}

/** Gives the data of a good reply, and tells the user what is wrong with any other. */
function good<T>(reply: ServerReply<T> | undefined) {
  if (reply?.code === 1) return reply
  if (reply) H.toast(reply.msg)
}

/**
 * Has the server do something that the user waits for, once, however often they try until an answer comes. What goes by
 * POST stands in no address and no log. For those who read more of a reply than whether it is good.
 */
export const callServer = <T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST', wish?: Plain) =>
  told(attempt<T>(url, method, fields, wish))

/**
 * Sends something for the user. A good reply comes back; otherwise they are told what is wrong, and nothing does.
 *
 *     if (await send('user/payPassword', { password })) H.closeWin()
 */
export const send = async <T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST') =>
  good(await callServer<T>(url, fields, method))

/** Reads what the user waits for, for those who want more of the reply than its data. */
export const askFully = <T = unknown>(url: string, fields: Plain = {}, method: Method = 'GET') =>
  told(answerTo<T>(url, method, fields))

/** The data of a good reply. A refusal and a lost call are told in the same way. */
export const ask = async <T>(url: string, fields: Plain = {}, method: Method = 'GET'): Promise<T | undefined> =>
  good(await askFully<T>(url, fields, method))?.data

/** The same without a word to the user, for what a page does without or tells in its own way. */
export async function askQuietly<T>(url: string, fields: Plain = {}, method: Method = 'GET'): Promise<T | undefined> {
  const reply = await pelDoajaxRequestVux<T>(url, method, fields)
  return reply?.code === 1 ? reply.data : undefined
}

/** Has the server do something of which the page tells in its own way, or not at all. */
export async function sendQuietly<T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST') {
  const reply = await attempt<T>(url, method, fields)
  return reply === 'session over' ? undefined : reply
}

/**
 * The same once more when no answer comes, as soon as there is a connection: what somebody has done for it, such as watching
 * a video, is done. Whoever has left the page or the app by then has it sent by the main window.
 */
export async function sendSurely<T = unknown>(url: string, fields: Plain = {}, method: Method = 'POST') {
  const send = owe<T>(url, method, fields)
  let reply = await send()
  if (!reply && engine.device.facts.connectionType === 'none') await next('online')
  reply ??= await send()
  return reply === 'session over' ? undefined : reply
}
