import { expect, it } from 'vitest'
import { dayAt } from '../core/calendar.ts'
import { isNear, type Feast } from './feasts.ts'

it.each<[Feast, from: [month: number, day: number]]>([
  ['newYear', [2, 15]],
  ['lanterns', [3, 1]],
  ['mothers', [5, 8]],
  ['moon', [9, 23]],
  ['christmas', [12, 22]],
])('has greetings from two days before each feast: %s', (feast, [month, day]) => {
  const at = (day: number) => dayAt(new Date(2026, month - 1, day, 12).getTime() / 1000)
  expect([day - 1, day, day + 1].map((day) => isNear(at(day), feast))).toEqual([false, true, false])
})
