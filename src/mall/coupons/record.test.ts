import { expect, it } from 'vitest'
import { largestOffset } from './record'

it('lets a merchant give away a share of the least spend, to the cent', () => {
  expect([largestOffset('33.33', 20), largestOffset(100, '12.5'), largestOffset('0.01', 20)]).toEqual([
    '6.67',
    '12.50',
    '0.00',
  ])
})
