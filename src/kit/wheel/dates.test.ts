/*
 * Tests how the wheels get their first values and stay within their ranges, with a fixed present
 * time passed in.
 */
import { expect, it } from 'vitest'
import { daysOf, fit, startOf, textOf, type DateQuestion, type Moment } from './dates'

/**
 * Months count from 0 here, so this is 31 May, seven minutes after midnight.
 */
const now = new Date(2026, 4, 31, 0, 7, 9)

// An empty part is taken from the present, so the empty day becomes 9 seconds.
it.each<[string, DateQuestion, Moment]>([
  ['today, when nothing is given', {}, [2026, 5, 31]],
  ['the given day', { year: '2024', month: '02', day: '29' }, [2024, 2, 29]],
  ['the last of a shorter month', { year: 2023, month: 4, day: 31 }, [2023, 4, 30]],
  ['the nearest year there is', { year: 1900, month: 13, day: 1 }, [1950, 12, 1]],
  ['midnight as the 24th hour', { type: 'date', year: '00', month: '30', day: '' }, [24, 30, 9]],
  ['now, just after midnight', { type: 'date' }, [24, 7, 9]],
])('starts at %s', (_, question, moment) => expect(startOf(question, now)).toEqual(moment))

it('knows the lengths of months', () => {
  expect([2023, 2024, 2000].map((year) => daysOf(year, 2))).toEqual([28, 29, 29])
  expect([4, 5, 12].map((month) => daysOf(2026, month))).toEqual([30, 31, 31])
})

it('keeps the day while the month has it', () => {
  const april = fit('day', [2026, 4, 31])
  expect(april).toEqual([2026, 4, 30])
  // Index 1 is the month. The day stays 30, as fitting doesn't bring back the 31.
  expect(fit('day', april.with(1, 5) as Moment)).toEqual([2026, 5, 30])
})

it('writes times with two digits and dates without zeros', () =>
  expect([textOf('date', 7), textOf(undefined, 7)]).toEqual(['07', '7']))
