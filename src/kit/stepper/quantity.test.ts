/*
 * Checks each line at its boundary: the allowed number passes, and one more is refused with the
 * message for whichever limit is tighter.
 */
import { expect, it } from 'vitest'
import { whyNot, type GoodsLine } from './quantity'

// With stock 5 and 8 purchases left, 5 is allowed and the stock is named, as 8 isn't below 5.
it.each<[string, GoodsLine, allowed: number, refusal: string]>([
  ['stock alone', { stock: 4, quota: 0 }, 4, '已达最大库存'],
  ["a cart's limit", { stock: '10', quota: '5' }, 5, '已达最大限购次数'],
  ['what the buyer has left', { stock: 10, quota: 5, buyTime: 2 }, 2, '已达最大限购次数'],
  ['what is left below a limit above the stock', { stock: 5, quota: 10, buyTime: 2 }, 2, '已达最大限购次数'],
  ['the stock below the limit', { stock: 5, quota: 10, buyTime: 8 }, 5, '已达最大库存'],
  ['a limit that is used up', { stock: 10, quota: 5, buyTime: 0 }, 0, '已达最大限购次数'],
  ['a limit without a count of purchases', { stock: 10, quota: 5, buyTime: '' }, 5, '已达最大限购次数'],
])('goes by %s', (_, line, allowed, refusal) => {
  expect(whyNot(allowed, line)).toBeUndefined()
  expect(whyNot(allowed + 1, line)).toBe(refusal)
})
