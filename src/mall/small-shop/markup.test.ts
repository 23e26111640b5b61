/*
 * Checks the rules for typed markups and the rounding of amounts.
 */
import { expect, it } from 'vitest'
import { markupOn, numberIn, refusalOf, sum } from './markup'

// The form is tested before the limit, hence two messages: 101 fails the first check, 31 the
// second. A limit of 0 lets 100 pass.
it.each([
  ['', 30, undefined],
  ['30', 30, undefined],
  ['31', 30, '设置百分比不能超过30%'],
  ['100', 30, '设置百分比不能超过30%'],
  ['100', 0, undefined],
  ['0', 30, '设置百分比超过30%'],
  ['05', 30, '设置百分比超过30%'],
  ['1.5', 30, '设置百分比超过30%'],
  ['101', 30, '设置百分比超过30%'],
])('checks the typed markup %o against the limit %i: %s', (typed, highest, refusal) => {
  expect(refusalOf(typed, highest)).toBe(refusal)
})

it('calculates a markup to the cent', () => {
  expect(markupOn('88.50', '20')).toBe('17.70')
  // 999 cents * 12.5 / 100 = 124.875, rounded to 125.
  expect(markupOn(9.99, 12.5)).toBe('1.25')
  expect(sum(0.1, '0.2', undefined)).toBe('0.30')
})

it.each([
  ['12.5', '12.5'],
  ['-3', '3'],
  ['1e3', '13'],
  ['1.2.3', '1.23'],
  ['.5%', '.5'],
])('takes from the text %s the number %s', (typed, number) => expect(numberIn(typed)).toBe(number))
