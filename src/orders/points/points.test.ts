/*
 * Checks the pure functions of the points shop: the limits on a quantity, shortened numbers, and
 * the sign and pictures of a change.
 */
import { expect, it } from 'vitest'
import { changeNum, quantityIn } from './goods'
import { picturesFor, signed } from './ledger'

// 1000 points pay for 100 pieces, so here only the stock of 20 can limit.
it.each([
  ['the typed number', '3', 3],
  ['only the digits', '1a2', 12],
  ['one for an empty field', '', 1],
  ['one for 0', '0', 1],
  ['at most the stock', '50', 20],
])('takes %s', (_, typed, count) => expect(quantityIn(typed, { score: 10, stock: 20, balance: 1000 })).toBe(count))

// 75 / 10 is rounded down to 7. 5 / 10 gives 0, which is raised to 1.
it.each([
  ['as many as the points allow', 75, 7],
  ['one even if the points are too few', 5, 1],
])('takes %s', (_, balance, count) => expect(quantityIn('9', { score: 10, stock: 20, balance })).toBe(count))

it.each([
  [9999, '9999'],
  [12345, '1万'],
  [100_000_000, '1亿'],
])('writes %i as %s', (count, text) => expect(changeNum(count)).toBe(text))

// Reasons are compared whole, so 商品抵扣返还 doesn't count as the spending 商品抵扣.
it.each([
  ['商品抵扣', '-5', ['buy']],
  ['商品抵扣返还', '+5', ['buy']],
  ['晒单', '+5', ['day', 'buy']],
  ['试玩赚钱', '+5', []],
])('shows %s as %s with %j', (name, amount, pictures) => {
  expect(signed({ name, score: 5, create_time: 0 })).toBe(amount)
  expect(picturesFor(name)).toEqual(pictures.map((picture) => `/image/icon/icon-signin-${picture}.png`))
})
