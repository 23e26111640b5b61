import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { day } from './calendar.ts'

/** From one moment to before another, in seconds. */
export interface Period {
  from?: number
  to?: number
}

export const isWithin = (time: number | undefined, { from = 0, to = Infinity }: Period) =>
  time !== undefined && time >= from && time < to

/** The days to which somebody has narrowed a list, such as "1798732800,": the whole last one belongs to them. */
export function chosenDays(ends = ''): Required<Period> {
  const [from, to] = ends.split(',').map(Number)
  return { from: from || 0, to: to ? to + day : Infinity }
}

/** What a clock that was ahead has dated later belongs to none of them. */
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

/** A period by the name that a call gives it. Some write last month as two words; without a name all time is meant. */
export function periodNamed(office: Office, name = ''): Period {
  const { lastMonth, ...others } = periods(office)
  return own({ ...others, lastmonth: lastMonth }, name.replace(' ', '')) ?? {}
}
