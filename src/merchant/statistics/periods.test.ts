/*
 * Checks the chart labels of each period by their number, first and last entry, on fixed dates
 * near the ends of months and years.
 */
import { expect, it } from 'vitest'
import { periods } from './periods'

const firstAndLast = (labels: string[]) => [labels.length, labels[0], labels.at(-1)]

// `Date` counts months from 0: `new Date(2024, 2, 31)` is 31 March, so `lastMonth` has the 29 days
// of a leap February.
it.each([
  ['today', new Date(2027, 4, 3, 9, 30), [10, '00：00', '09：00']],
  ['yesterday', new Date(2027, 4, 3, 9, 30), [24, '00：00', '23：00']],
  ['week', new Date(2024, 2, 3), [7, '2024/2/26', '2024/3/3']],
  ['thirty', new Date(2027, 0, 5), [30, '2026/12/7', '2027/1/5']],
  ['lastMonth', new Date(2024, 2, 31), [29, '2024/2/1', '2024/2/29']],
  ['lastMonth', new Date(2027, 0, 31), [31, '2026/12/1', '2026/12/31']],
  ['month', new Date(2027, 0, 31), [31, '2027/1/1', '2027/1/31']],
] as const)('labels the chart of %s on %s', (period, now, labels) => {
  expect(firstAndLast(periods[period].labels(now))).toEqual(labels)
})
