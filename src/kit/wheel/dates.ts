import { pelDoisNullVux, serverDate } from '@/core'

/** The parameters of the date picker. */
export interface DateQuestion {
  title?: string
  /** Left out or `day`, the wheels are year, month and day. With `date` they are hour, minute and second. */
  type?: string
  year?: string | number
  month?: string | number
  day?: string | number
  /** Hides the third wheel. */
  noday?: boolean
}

/**
 * `index` is -1 if the user went back. Otherwise the texts are the values of the wheels. `d` is empty without a third
 * wheel.
 */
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

/** The ranges of the three wheels for this year and month. */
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

/** The nearest values that the wheels have: 31 April becomes 30 April. */
export function fit(type: string | undefined, moment: Moment): Moment {
  const fitted: Moment = [...moment]
  for (const i of fitted.keys()) {
    const { from, to } = rangesFor(type, fitted)[i]
    fitted[i] = Math.max(from, Math.min(to, fitted[i]))
  }
  return fitted
}

/** The first values of the wheels: those of the opener, or else the present time. The hour 0 is shown as 24. */
export function startOf({ type, year, month, day }: DateQuestion, now = serverDate()): Moment {
  const present = isTime(type)
    ? [now.getHours(), now.getMinutes(), now.getSeconds()]
    : [now.getFullYear(), now.getMonth() + 1, now.getDate()]
  const [first, ...rest] = [year, month, day].map((given, i) => (pelDoisNullVux(given) ? present[i] : Number(given)))
  return fit(type, [isTime(type) ? first || 24 : first, ...rest] as Moment)
}

/** The text of a value on the wheels and in the answer. Times have two digits. */
export const textOf = (type: string | undefined, value: number) => String(value).padStart(isTime(type) ? 2 : 1, '0')
