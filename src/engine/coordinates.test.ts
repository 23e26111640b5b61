import { expect, test } from 'vitest'
import { fromSatellite } from './coordinates'

test('moves a place from satellite to map coordinates', () => {
  const { lon, lat } = fromSatellite({ lon: 116.404, lat: 39.915 })
  expect(lon).toBeCloseTo(116.41663, 4)
  expect(lat).toBeCloseTo(39.9227, 4)
})
