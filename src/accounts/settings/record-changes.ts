import { callServer, type UserInfo, type Value } from '@/core'
import { H } from '@/engine/page'

/** Saves one field of the user's record. Every page that shows it hears of it. */
export async function saveField(type: string, value: Value): Promise<boolean> {
  const reply = await callServer('user/modifyUserInfo', { type, value, position: type })
  if (reply) H.toast(reply.msg)
  if (reply?.code !== 1) return false
  H.sendEvent('siteSuccess')
  return true
}

/** The same for one that the page shows at once. When the server refuses it, the former one stands again. */
export async function changeField(record: UserInfo, type: string, value: Value) {
  const former = record[type]
  record[type] = value
  if (!(await saveField(type, value))) record[type] = former
}
