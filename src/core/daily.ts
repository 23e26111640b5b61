import { storage } from '@/engine/page'
import { serverDate, serverNow } from './clock'

/**
 * Whether a moment (server time, in milliseconds) lies in the part of today that has passed. False for a moment in the
 * future.
 */
export function isShownToday(moment: number): boolean {
  return moment <= serverNow() && moment >= serverDate().setHours(0, 0, 0, 0)
}

/** True for the first call with this key on a calendar day. */
export function oncePerDay(key: string): boolean {
  if (isShownToday(Number(storage.get(key) ?? 0))) return false
  storage.set(key, serverNow())
  return true
}
