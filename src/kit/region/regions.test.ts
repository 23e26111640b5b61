import { expect, it } from 'vitest'
import { regionNames } from './names'
import { positionsOf, regionAt, wheelsAt } from './regions'

const names = (wheel: number, positions: number[]) => wheelsAt(positions)[wheel].map(({ name }) => name)

it.each([
  { province: '浙江省', city: '杭州市', district: '西湖区' },
  { province: '重庆市', city: '重庆市', district: '渝中区' },
  { province: '重庆市', city: '', district: '城口县' },
  { province: '湖北省', city: '', district: '仙桃市' },
])('finds $province $city $district again', (region) => expect(regionAt(positionsOf(region))).toEqual(region))

it('starts at the first place, also for one that has another name by now', () => {
  const first = { province: '北京市', city: '北京市', district: '东城区' }
  expect(regionAt(positionsOf({}))).toEqual(first)
  expect(regionAt(positionsOf({ province: '北京市', city: '北京市', district: '崇文区' }))).toEqual(first)
})

it('shows the districts of the chosen city only', () => {
  const hangzhou = positionsOf({ province: '浙江省', city: '杭州市' })
  expect(names(2, hangzhou)).toContain('西湖区')
  expect(names(2, hangzhou)).not.toContain('鄞州区')
})

it('names a city once that is a province of its own', () => {
  expect(regionNames({ province: '上海市', city: '上海市', district: '静安区' })).toEqual(['上海市', '静安区'])
  expect(regionNames({ province: '重庆市', city: '', district: '城口县' })).toEqual(['重庆市', '城口县'])
})
