/*
 * Tests two limits, each in a new office: the price from which `priced` deducts a coupon, and the
 * number of pieces at which `place` returns a refusal instead of orders.
 */
import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { openingGoods } from '../wares/shelves.ts'
import { holdingsOf, takeCoupon } from './holdings.ts'
import { place, priced } from './place.ts'
import type { Coupon } from './state.ts'

/** Goods that all users may buy, without a limit. */
const wares = openingGoods.Z.filter(
  ({ variants, quota, grants, level }) => variants.length && !quota && !grants && !level,
)

it.each([
  ['exactly that price', 0, 500],
  ['one cent less', 1, 0],
])('applies a coupon from a certain price on: %s', (_, missing, off) => {
  const { office, user } = phoneAt(new Office(), '13800000001')
  const [goods] = wares
  const [{ attr, price }] = goods.variants
  const { letter, id: goodsId } = goods
  // With `missing` 0 the price just reaches `from` and 500 comes off; with 1 it is a cent short,
  // so the coupon counts as 0.
  const from = price + missing
  const offer = { id: 'c1', letter, type: 1, goodsId, storeId: '', name: '', from, off: 500 } satisfies Partial<Coupon>
  takeCoupon(office, user, { ...offer, count: 1, each: 1, start: 0, end: office.seconds() + 60 })
  const holding = holdingsOf(office, user).at(-1)!.id
  expect(priced(office, user, { goods, attr, count: 1, holding }, '').coupon).toBe(off)
})

it('limits the number of pieces in one order', () => {
  const { office, user } = phoneAt(new Office(), '13800000001')
  const receiver = { name: '林一舟', mobile: '13800000001', address: '浙江省杭州市' }
  const requests = wares.flatMap((goods) => {
    // Stock is checked before the total, so a variant with too little would bring a different
    // refusal.
    const variant = goods.variants.find(({ stock }) => stock > 50)
    return variant ? [{ goods, attr: variant.attr, count: 50 }] : []
  })
  // Eleven requests of 50 make 550 pieces; ten would only reach 500.
  expect(place(office, user, requests.slice(0, 11), { receiver })).toBe('一次最多购买500件')
})
