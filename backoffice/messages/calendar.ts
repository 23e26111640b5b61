import type { Office } from '../office.ts'

/** A day on which the operator publishes something. */
export interface Day {
  /** Days since 1970, so that each day has a number of its own. */
  number: number
  /** Seconds at a full hour of it. */
  at(hour: number): number
  /** 1 to 31. */
  date: number
  /** 0 is Sunday. */
  weekday: number
}

/** The last days up to today, the latest first. */
export function lastDays(office: Office, count: number): Day[] {
  const now = new Date(office.now())
  return Array.from({ length: count }, (_, back) => {
    const start = new Date(now.getFullYear(), now.getMonth(), now.getDate() - back)
    return {
      number: Math.floor((start.getTime() - start.getTimezoneOffset() * 60_000) / 86_400_000),
      at: (hour) => new Date(start).setHours(hour) / 1000,
      date: start.getDate(),
      weekday: start.getDay(),
    }
  })
}
