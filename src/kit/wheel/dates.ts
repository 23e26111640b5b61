import { pelDoisNullVux, serverDate } from '@/core'

/** What an opener of the date picker may ask for. */
export interface DateQuestion {
  title?: string
  /** Left out or `day`: year, month and day. `date`: hour, minute and second in their places. */
  type?: string
  year?: string | number
  month?: string | number
  day?: string | number
  /** Leaves the third wheel out. */
  noday?: boolean
}

/** The user went back, or chose: texts of two digits or more. `d` is empty where there is no third wheel. */
export type DateAnswer = { index: -1 } | { index: 1; y: string; m: string; d: string }

/** Year, month and day, or hour, minute and second. */
export type Moment = [number, number, number]

interface Range {
  from: number
  to: number
  unit: string
}

const isTime = (type?: string) => type === 'date'

export const daysOf = (year: number, month: number) => new Date(year, month, 0).getDate()

/** What the three wheels hold, now that this year and month are chosen. */
export const rangesFor = (type: string | undefined, [year, month]: Moment): Range[] =>
  isTime(type)
    ? [
        { from: 1, to: 24, unit: '时' },
        { from: 0, to: 59, unit: '分' },
        { from: 0, to: 59, unit: '秒' },
      ]
    : [
        { from: 1950, to: 2050, unit: '年' },
        { from: 1, to: 12, unit: '月' },
        { from: 1, to: daysOf(year, month), unit: '日' },
      ]

/** The nearest moment that the wheels have: 31 April becomes the 30th. */
export function fit(type: string | undefined, moment: Moment): Moment {
  const fitted: Moment = [...moment]
  for (const i of fitted.keys()) {
    const { from, to } = rangesFor(type, fitted)[i]
    fitted[i] = Math.max(from, Math.min(to, fitted[i]))
  }
  return fitted
}

/** Where the wheels stand at first: what the opener gave, else now. The first hour of a day is written as the 24th. */
export function startOf({ type, year, month, day }: DateQuestion, now = serverDate()): Moment {
  const present = isTime(type)
    ? [now.getHours(), now.getMinutes(), now.getSeconds()]
    : [now.getFullYear(), now.getMonth() + 1, now.getDate()]
  const [first, ...rest] = [year, month, day].map((given, i) => (pelDoisNullVux(given) ? present[i] : Number(given)))
  return fit(type, [isTime(type) ? first || 24 : first, ...rest] as Moment)
}

/** A value as wheels and answers write it: times have two digits. */
export const textOf = (type: string | undefined, value: number) => String(value).padStart(isTime(type) ? 2 : 1, '0')
