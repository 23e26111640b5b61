import { storage } from '@/engine/page'
import type { Value } from './globals'

/*
 * The clock of a phone may be wrong. So dates and deadlines, such as the beginning of a sale, go by the server's time.
 * Durations go by the phone's own clock. All other code gets both times from this file.
 */

const key = 'serverAhead'

/** How many milliseconds the server's clock is ahead of the phone's. It is stored, so new pages know it. */
let known: number | undefined
const ahead = () => (known ??= storage.get<number>(key) ?? 0)

/**
 * Learns the server's time from a reply. `date` is its header, exact to the second, and `sent` the phone's time when it
 * asked. The known difference stays if it agrees with this. Otherwise the smallest possible one is taken, so that
 * nothing starts on the phone before it does on the server.
 */
export function learnServerTime(date: string | null, sent: number) {
  const second = Date.parse(date ?? '')
  const [least, most] = [second - phoneNow(), second + 999 - sent]
  if (Number.isNaN(second) || (ahead() >= least && ahead() <= most)) return
  known = least
  storage.set(key, known)
}

/** The server's time in milliseconds. */
export const serverNow = () => phoneNow() + ahead()

/** The server's time in Unix seconds, as records have it. */
export const serverSeconds = () => Math.floor(serverNow() / 1000)

/** How many seconds the time of day at the server is ahead of that on the phone, because of their time zones. */
const secondsEast = (zone: Value | undefined) =>
  zone === undefined ? 0 : (Number(zone) + new Date().getTimezoneOffset()) * 60

/**
 * The date and time of day at the server, for opening hours and days. `zone` is the server's distance from UTC in
 * minutes; without it the phone's time zone is taken.
 */
export const serverDate = (zone?: Value, seconds: Value = serverSeconds()) =>
  new Date((Number(seconds) + secondsEast(zone)) * 1000)

/** The phone's time in milliseconds, to measure how much time has passed. */
export const phoneNow = () => Date.now()

/**
 * Whether less than `span` milliseconds have passed since `moment`. False for a moment in the future, as the clock was
 * set back then.
 */
export function isRecent(moment: number, span: number): boolean {
  const passed = phoneNow() - moment
  return passed >= 0 && passed < span
}
