import { storage } from '@/engine/page'

/**
 * Whether a moment in milliseconds has passed on the phone's present calendar day. One in the future (the clock was put
 * back) says nothing.
 */
export function isShownToday(moment: number): boolean {
  return moment <= Date.now() && moment >= new Date().setHours(0, 0, 0, 0)
}

/** True at most once a calendar day. */
export function oncePerDay(key: string): boolean {
  if (isShownToday(Number(storage.get(key) ?? 0))) return false
  storage.set(key, Date.now())
  return true
}
