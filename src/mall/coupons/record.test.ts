/*
 * Checks rounding to whole cents: 20% of 33.33 is 666.6 cents, giving 6.67.
 */
import { expect, it } from 'vitest'
import { largestOffset } from './record'

it('limits a coupon to a share of its least amount, to the cent', () => {
  expect([largestOffset('33.33', 20), largestOffset(100, '12.5'), largestOffset('0.01', 20)]).toEqual([
    '6.67',
    '12.50',
    '0.00',
  ])
})
