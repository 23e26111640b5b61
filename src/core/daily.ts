import { storage } from '@/engine/page'
import { serverDate, serverNow } from './clock'

/** Whether a moment of the server's, in milliseconds, has passed on the present calendar day. One ahead says nothing. */
export function isShownToday(moment: number): boolean {
  return moment <= serverNow() && moment >= serverDate().setHours(0, 0, 0, 0)
}

/** True at most once a calendar day. */
export function oncePerDay(key: string): boolean {
  if (isShownToday(Number(storage.get(key) ?? 0))) return false
  storage.set(key, serverNow())
  return true
}
