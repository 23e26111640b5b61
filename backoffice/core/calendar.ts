import type { Office } from '../office.ts'

/* In seconds. */
export const minute = 60
export const hour = 60 * minute
export const day = 24 * hour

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

/** How far the clocks here are ahead of world time. */
export const minutesEast = (seconds: number) => -new Date(seconds * 1000).getTimezoneOffset()

/** The day to which a moment in seconds belongs. */
export const dayAt = (seconds: number) => dayNumbered(Math.floor((seconds + minutesEast(seconds) * minute) / day))

export const dayAfter = ({ number }: Day, days = 1) => dayNumbered(number + days)

/** The last days up to today, the latest first. */
export function lastDays(office: Office, count: number): Day[] {
  const today = dayAt(office.seconds())
  return Array.from({ length: count }, (_, back) => dayAfter(today, -back))
}

/**
 * Whether the moment has come, in seconds, for something that never waits for a whole day, such as a review. One that lies
 * further ahead was planned by a clock that was wrong.
 */
export const isDue = (office: Office, due: number | undefined) =>
  due !== undefined && (due <= office.seconds() || due > office.seconds() + day)

/** Whether a moment lies less than so long ago, all in milliseconds. One that lies ahead is over: the clock was set back. */
export function isRecent(office: Office, moment: number, span: number): boolean {
  const ago = office.now() - moment
  return ago >= 0 && ago < span
}
