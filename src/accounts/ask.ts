import { pelDoajaxRequestVux, type ServerReply } from '@/core'
import { H, type Plain } from '@/engine/page'

export const sayNoReply = () => H.toast('网络不给力，请稍后重试')

/**
 * Calls the server for something that the user waits for, and says so when no reply comes: they can try again. What goes
 * by POST stands in no address and no log.
 */
export async function ask<T>(
  url: string,
  fields: Plain,
  method: 'POST' | 'GET' = 'POST',
): Promise<ServerReply<T> | undefined> {
  const reply = await pelDoajaxRequestVux<T>(url, method, fields)
  if (!reply) sayNoReply()
  return reply
}
