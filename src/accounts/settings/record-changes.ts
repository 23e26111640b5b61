import { callServer, type UserInfo, type Value } from '@/core'
import { H } from '@/engine/page'

/** Saves one field of the user's record, and tells all pages that show the record. Resolves to whether it was saved. */
export async function saveField(type: string, value: Value): Promise<boolean> {
  const reply = await callServer('user/modifyUserInfo', { type, value, position: type })
  if (reply) H.toast(reply.msg)
  if (reply?.code !== 1) return false
  H.sendEvent('siteSuccess')
  return true
}

/** Like `saveField`, but changes `record` at once. If the server refuses, `record` gets its former value back. */
export async function changeField(record: UserInfo, type: string, value: Value) {
  const former = record[type]
  record[type] = value
  if (!(await saveField(type, value))) record[type] = former
}
