import { expect, it } from 'vitest'
import { mapApps, mapLink } from './navigation'

const shop = { name: '一&dlat=0#二 100%', lng: 116.404, lat: 39.915 }
const from = { appName: '小鹿', tencentMapKey: 'KEY' }

const numbers = (text: string | null) => text!.split(',').map(Number)

it.each<[string, 'android' | 'ios', (query: URLSearchParams) => unknown[], number[]]>([
  ['百度地图', 'android', (query) => numbers(query.get('location')), [39.915, 116.404]],
  ['百度地图', 'ios', (query) => numbers(query.get('location')), [39.915, 116.404]],
  ['高德地图', 'android', (query) => [query.get('dlat'), query.get('dlon')].map(Number), [39.90866, 116.39763]],
  ['高德地图', 'ios', (query) => [query.get('dlat'), query.get('dlon')].map(Number), [39.90866, 116.39763]],
  ['腾讯地图', 'android', (query) => numbers(query.get('tocoord')), [39.90866, 116.39763]],
  ['苹果地图', 'ios', (query) => numbers(query.get('daddr')), [39.90866, 116.39763]],
])('%s on %s gets the point in its own coordinates', (name, system, read, point) => {
  const link = mapLink(
    mapApps.find((app) => app.name === name)!,
    shop,
    system,
    from,
  )
  const found = read(new URLSearchParams(link.split('?')[1]))
  expect(found[0]).toBeCloseTo(point[0], 5)
  expect(found[1]).toBeCloseTo(point[1], 5)
})

it("keeps a shop's name in its own field", () => {
  const names = mapApps.slice(1).map((app) => {
    const query = new URLSearchParams(mapLink(app, shop, 'ios', from).split('?')[1])
    return query.get('dname') ?? query.get('to') ?? query.get('q')
  })
  expect(names).toEqual([shop.name, shop.name, shop.name])
})
