import { H, type Plain } from '@/engine/page'
import { answerTo, pelDoajaxRequestVux, type ServerReply } from './request'

export type Method = 'POST' | 'GET'

/** What the user reads when a call that they wait for gets no reply. */
export const noReply = '网络不给力，请稍后重试'

/**
 * Calls the server for something that the user waits for, and says so when no reply comes: they can try again. What goes
 * by POST stands in no address and no log. For those who read more of a reply than whether it is good.
 */
export async function callServer<T = unknown>(
  url: string,
  fields: Plain = {},
  method: Method = 'POST',
): Promise<ServerReply<T> | undefined> {
  const reply = await answerTo<T>(url, method, fields)
  if (reply === 'session over') return
  if (!reply) H.toast(noReply)
  return reply
}

/**
 * Sends something for the user. A good reply comes back; otherwise they are told what is wrong, and nothing does.
 *
 *     if (await send('user/payPassword', { password })) H.closeWin()
 */
export async function send<T = unknown>(
  url: string,
  fields: Plain = {},
  method: Method = 'POST',
): Promise<ServerReply<T> | undefined> {
  const reply = await callServer<T>(url, fields, method)
  if (reply?.code === 1) return reply
  if (reply) H.toast(reply.msg)
}

/** The data of a good reply. A refusal and a lost call are told in the same way. */
export const ask = async <T>(url: string, fields: Plain = {}): Promise<T | undefined> =>
  (await send<T>(url, fields, 'GET'))?.data

/** The same without a word to the user, for what a page does without or tells in its own way. */
export async function askQuietly<T>(url: string, fields: Plain = {}, method: Method = 'GET'): Promise<T | undefined> {
  const reply = await pelDoajaxRequestVux<T>(url, method, fields)
  return reply?.code === 1 ? reply.data : undefined
}
