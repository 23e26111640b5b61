/*
 * Checks the countdown, the share that is left and the reduced price at their limits.
 */
import { expect, it } from 'vitest'
import { reducedPrice, remaining, shareLeft } from './offers'

it('says how long an offer goes on', () => {
  // 90,061 is 86,400 + 3,600 + 60 + 1, so each unit shows 1.
  expect([90_061, 59, 0].map(remaining)).toEqual(['剩下1天1小时1分1秒', '剩下0天0小时0分59秒', '已结束'])
})

it('computes how much is left, and 0 for impossible numbers', () => {
  expect([shareLeft(3, 10), shareLeft('25', '100'), shareLeft(-1, 10), shareLeft(0, 0), shareLeft(11, 10)]).toEqual([
    30, 25, 0, 0, 0,
  ])
  expect([reducedPrice(29.99, '29.99'), reducedPrice('39.99', 10), reducedPrice(10, 9.95)]).toEqual([
    '0.00',
    '30.0',
    '0.05',
  ])
})
