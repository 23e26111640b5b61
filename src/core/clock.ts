import { storage } from '@/engine/page'
import type { Value } from './globals'

/*
 * The clock of a phone may be wrong. What the server decides, such as when a sale begins and which day it is, goes by the
 * server's time; how much time has passed goes by the phone's own. Both are told here, and nowhere else.
 */

const key = 'serverAhead'

/** How far the server's clock is ahead of the phone's, in milliseconds. Pages begin with what others have heard. */
let known: number | undefined
const ahead = () => (known ??= storage.get<number>(key) ?? 0)

/**
 * Each reply says at which second it was written. `sent` is when the phone asked. What is known stays as long as it agrees
 * with that; otherwise the least possible counts, so that nothing begins here before it does on the server.
 */
export function hearTime(date: string | null, sent: number) {
  const second = Date.parse(date ?? '')
  const [least, most] = [second - phoneNow(), second + 999 - sent]
  if (Number.isNaN(second) || (ahead() >= least && ahead() <= most)) return
  known = least
  storage.set(key, known)
}

/** The server's time in milliseconds. */
export const serverNow = () => phoneNow() + ahead()

/** The same in Unix seconds, as records have it. */
export const serverSeconds = () => Math.floor(serverNow() / 1000)

/** How many seconds the server's clocks show more than the phone's, because it lies further east. */
const secondsEast = (zone: Value | undefined) =>
  zone === undefined ? 0 : (Number(zone) + new Date().getTimezoneOffset()) * 60

/**
 * What the server's clocks show at a moment, for whatever has its hours or its day there. `zone` is how many minutes they are
 * ahead of world time; a server that doesn't say it is in the phone's zone.
 */
export const serverDate = (zone?: Value, seconds: Value = serverSeconds()) =>
  new Date((Number(seconds) + secondsEast(zone)) * 1000)

/** The phone's time in milliseconds, from which one counts how much has passed. */
export const phoneNow = () => Date.now()

/** Whether less than so many milliseconds have passed. A moment that lies ahead (the clock was put back) says nothing. */
export function isRecent(moment: number, span: number): boolean {
  const passed = phoneNow() - moment
  return passed >= 0 && passed < span
}
