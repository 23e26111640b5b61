import type { Office } from '../office.ts'

/** When today, yesterday, this month, last month and the month to come begin, in seconds. */
export function periods(office: Office) {
  const now = new Date(office.now())
  const start = (months: number, date = 1) =>
    new Date(now.getFullYear(), now.getMonth() + months, date).getTime() / 1000
  return {
    today: start(0, now.getDate()),
    yesterday: start(0, now.getDate() - 1),
    month: start(0),
    lastMonth: start(-1),
    nextMonth: start(1),
  }
}
