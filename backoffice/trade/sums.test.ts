import { expect, it } from 'vitest'
import { standardRules } from '../accounts/people.ts'
import { postageFor, type Postage } from '../wares/postage.ts'
import { rest } from './orders.ts'
import { deductible, splitDeductions, type Line } from './sums.ts'

const line = (price: number, more: Partial<Line> = {}): Line => ({
  price,
  count: 1,
  postage: 0,
  coupon: 0,
  balance: 0,
  points: 0,
  ...more,
})

it.each<[string, Line[], [balance: number, points: number, rest: number][]]>([
  ['everything fits', [line(8800, { postage: 800, balance: 3000 })], [[3000, 0, 6600]]],
  ['points are reduced first', [line(5000, { coupon: 1000, balance: 3000, points: 2000 })], [[3000, 1000, 0]]],
  ['then the balance', [line(5000, { coupon: 4000, balance: 3000, points: 2000 })], [[1000, 0, 0]]],
  [
    'balance that one line can’t use is used for the others',
    [line(1000, { coupon: 900, balance: 500 }), line(2000, { balance: 1000, points: 400 })],
    [
      [100, 0, 0],
      [1400, 400, 200],
    ],
  ],
])('deducts balance and points: %s', (_, lines, sums) => {
  const settled = splitDeductions(lines, { balance: true, points: true })
  expect(settled.map((sum) => [sum.balance, sum.points, rest(sum)])).toEqual(sums)
})

it('limits balance and points to shares of the price', () => {
  expect(deductible(9990, standardRules)).toEqual({ balance: 4995, points: 1998 })
  expect(deductible(9990, { ...standardRules, balance: 0 })).toMatchObject({ balance: 0 })
})

const heavy: Postage = {
  per: 'piece',
  fee: 500,
  freeFrom: 3,
  far: { fee: 1800, freeFrom: 0, provinces: ['新疆维吾尔自治区'] },
}

it.each<[Postage, count: number, address: string, cents: number]>([
  [heavy, 2, '浙江省杭州市', 1000],
  [heavy, 3, '浙江省杭州市', 0],
  [heavy, 3, '新疆乌鲁木齐市', 5400],
  [heavy, 1, '', 500],
  [{ per: 'order', fee: 600, freeFrom: 0 }, 4, '浙江省', 600],
])('charges for delivery: %o, %i to %s', (postage, count, address, cents) => {
  expect(postageFor(postage, count, address)).toBe(cents)
})
