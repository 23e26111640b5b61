import { dayAfter, type Day } from '../core/calendar.ts'

/** Month and day in the Chinese calendar, such as "8/15". */
const byMoon = new Intl.DateTimeFormat('en-u-ca-chinese', { month: 'numeric', day: 'numeric' })
const bySun = new Intl.DateTimeFormat('en', { month: 'numeric', day: 'numeric' })

const isOn = (calendar: Intl.DateTimeFormat, date: string) => (day: Date) => calendar.format(day) === date

export const feasts = {
  newYear: isOn(byMoon, '1/1'),
  lanterns: isOn(byMoon, '1/15'),
  lovers: isOn(bySun, '2/14'),
  /** The second Sunday in May. */
  mothers: (day: Date) => day.getMonth() === 4 && day.getDay() === 0 && Math.ceil(day.getDate() / 7) === 2,
  children: isOn(bySun, '6/1'),
  moon: isOn(byMoon, '8/15'),
  christmas: isOn(bySun, '12/24'),
}

export type Feast = keyof typeof feasts

/** Whether a feast is in two days. Its greetings come out then. */
export const isNear = (day: Day, feast: Feast) => feasts[feast](new Date(dayAfter(day, 2).at(12) * 1000))
