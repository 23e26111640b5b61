import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { day } from './calendar.ts'

/** A span of time in seconds. `to` is the first second after it. */
export interface Period {
  from?: number
  to?: number
}

export const isWithin = (time: number | undefined, { from = 0, to = Infinity }: Period) =>
  time !== undefined && time >= from && time < to

/** The days that a user has chosen to filter a list, such as "1798732800,". The last day is included. */
export function chosenDays(ends = ''): Required<Period> {
  const [from, to] = ends.split(',').map(Number)
  return { from: from || 0, to: to ? to + day : Infinity }
}

/** Each period has an end, so that records with a date in the future (the clock was wrong) are left out. */
export function periods(office: Office) {
  const now = new Date(office.now())
  const start = (months: number, date = 1) =>
    new Date(now.getFullYear(), now.getMonth() + months, date).getTime() / 1000
  const [month, today] = [start(0), start(0, now.getDate())]
  return {
    today: { from: today, to: start(0, now.getDate() + 1) },
    yesterday: { from: start(0, now.getDate() - 1), to: today },
    month: { from: month, to: start(1) },
    lastMonth: { from: start(-1), to: month },
  }
}

/** The period with this name in a call. Some calls say "last month" for "lastmonth". Without a name it is all time. */
export function periodNamed(office: Office, name = ''): Period {
  const { lastMonth, ...others } = periods(office)
  return own({ ...others, lastmonth: lastMonth }, name.replace(' ', '')) ?? {}
}
