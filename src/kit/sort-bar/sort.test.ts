/*
 * Taps through several orders in one go, since each result depends on the directions left by
 * earlier taps.
 */
import { expect, it } from 'vitest'
import { useSort } from './sort'

it('turns a list round with each tap, and remembers which way each order stood', () => {
  const { sort, sortBy } = useSort('pop', { commission: 'desc', price: 'desc' })
  // Volume has no direction, so its name comes back bare.
  const sorts = ['commission', 'commission', 'price', 'pop', 'commission', 'volume', 'price'].map((name) => {
    sortBy(name)
    return sort.value
  })
  expect(sorts).toEqual([
    'commission_asc',
    'commission_desc',
    'price_asc',
    'pop',
    'commission_asc',
    'volume',
    'price_desc',
  ])
})
