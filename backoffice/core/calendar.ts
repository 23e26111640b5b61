import type { Office } from '../office.ts'

/** A day on which the operator publishes something. */
export interface Day {
  /** Days since 1970, so that each day has a number of its own. */
  number: number
  /** Seconds at a time of it, such as 9.5 for half past nine. */
  at(hour: number): number
  /** 0 is Sunday. */
  weekday: number
}

export function dayNumbered(number: number): Day {
  const start = new Date(1970, 0, 1 + number)
  return { number, at: (hour) => Math.round(start.getTime() / 1000 + hour * 3600), weekday: start.getDay() }
}

/** The last days up to today, the latest first. */
export function lastDays(office: Office, count: number): Day[] {
  const now = new Date(office.now())
  const today = Math.floor((now.getTime() - now.getTimezoneOffset() * 60_000) / 86_400_000)
  return Array.from({ length: count }, (_, back) => dayNumbered(today - back))
}
