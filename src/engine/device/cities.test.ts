/*
 * Covers the three results of `addressAt`: the street within 0.5 km, only the city at about 66 km,
 * nothing beyond 120.
 */
import { expect, test } from 'vitest'
import { addressAt } from './cities'

test.each([
  ['the centre of a city', { lon: 121.4806, lat: 31.236 }, '上海市黄浦区人民大道200号'],
  ['its outskirts', { lon: 120.9, lat: 30.25 }, '浙江省杭州市'],
  ['the sea', { lon: 140, lat: 30 }, undefined],
])('the address of %s tells what is known', (_, place, address) => {
  expect(addressAt(place)?.address).toBe(address)
})
