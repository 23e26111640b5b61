import { expect, it } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { filterFields, noFilter } from '../filter/filter'
import { buyerOf, endOf, letterOf, startOf } from './orders'

it.each([
  ['天猫国际', 'B'],
  ['京东', 'J'],
  ['P', 'P'],
  ['别处', 'C'],
  [undefined, 'C'],
])('finds the platform of an order from %s', (shop_type, letter) => expect(letterOf({ shop_type })).toBe(letter))

it.each([
  ['林一舟', undefined, '林一舟'],
  ['林一舟', 1, '匿名'],
  ['林一舟', 2, '林***舟'],
  ['舟', 2, '舟'],
  ['sunday', 2, 'sunday'],
  ['sunday24', 2, 'sun***ay24'],
  ['abcdefghijkl', 3, 'abcdefghijk...'],
  [undefined, 3, '匿名'],
])('shows the buyer %s, with the privacy setting %s, as %s', (username, privacy, name) => {
  fakePhone()
  const buyer = buyerOf({ user: { username, avatar: 'https://a.example/1.png' } }, privacy)
  expect(buyer.name).toBe(name)
  expect(buyer.avatar.includes('a.example')).toBe(username !== undefined && privacy !== 1 && privacy !== 2)
})

it.each([
  ['已付款', 1, undefined],
  ['已完成', 1, 2],
  ['已退款', 3, undefined],
  ['维权退款', 3, 4],
])('finds the start and the end of an order in the state %s', (order_status, start, end) => {
  const times = { create_time: 1, earning_time: 2, rightsrefund_create_time: 3, rightsrefund_earning_time: 4 }
  expect([startOf({ order_status, ...times }), endOf({ order_status, ...times })]).toEqual([start, end])
})

it('sends a range of days that lacks its beginning or its end', () => {
  const customTime = (days: object) => filterFields({ ...noFilter, ...days }).customTime
  expect([customTime({}), customTime({ prevtimestamp: 17 }), customTime({ endtimestamp: 18 })]).toEqual([
    '',
    '17,',
    ',18',
  ])
})
