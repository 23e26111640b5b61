import type { Office } from '../office.ts'

/** In seconds. */
export const minute = 60
/** In seconds. */
export const hour = 60 * minute
/** In seconds. */
export const day = 24 * hour

/** A day on which the operator publishes something. */
export interface Day {
  /** Days since 1970. */
  number: number
  /** The Unix time of an hour of this day, such as 9.5 for half past nine. */
  at(hour: number): number
  /** 0 is Sunday. */
  weekday: number
}

export function dayNumbered(number: number): Day {
  const start = new Date(1970, 0, 1 + number)
  return { number, at: (hour) => Math.round(start.getTime() / 1000 + hour * 3600), weekday: start.getDay() }
}

/** How many minutes the clocks here are ahead of UTC. */
export const minutesEast = (seconds: number) => -new Date(seconds * 1000).getTimezoneOffset()

/** The day to which a moment in seconds belongs. */
export const dayAt = (seconds: number) => dayNumbered(Math.floor((seconds + minutesEast(seconds) * minute) / day))

export const dayAfter = ({ number }: Day, days = 1) => dayNumbered(number + days)

/** The last `count` days, from today backwards. */
export function lastDays(office: Office, count: number): Day[] {
  const today = dayAt(office.seconds())
  return Array.from({ length: count }, (_, back) => dayAfter(today, -back))
}

/** Whether something is due at this time, in seconds. */
export const isDue = (office: Office, due = Infinity) => due <= office.seconds()

/** Whether `moment` is less than `span` ago, in milliseconds. */
export const isRecent = (office: Office, moment: number, span: number) => office.now() - moment < span
