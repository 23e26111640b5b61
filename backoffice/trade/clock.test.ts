import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { day, hour } from '../core/calendar.ts'
import { Office } from '../office.ts'
import type { MallGoods } from '../wares/goods.ts'
import { openingGoods } from '../wares/shelves.ts'
import { place } from './place.ts'
import { payOrder } from './stories.ts'

/** Goods without limits, at shops that the operator runs. */
const wares = openingGoods.Z.filter(
  ({ store, quota, grants, level, variants }) => store.id !== '601' && !quota && !grants && !level && variants.length,
)

const requestFor = (goods: MallGoods) => {
  const [{ attr }] = goods.variants.toSorted((one, other) => other.stock - one.stock)
  return { goods, attr, count: 1 }
}

const order = (office: Office, user: User, ...goods: MallGoods[]) =>
  place(office, user, goods.map(requestFor), {
    receiver: { name: '林一舟', mobile: '13800000001', address: '浙江省杭州市' },
  })

it('moves thousands of orders at once within a few seconds', () => {
  const office = new Office()
  const buyers = allUsers(office).filter(({ merchant }) => !merchant)
  for (let count = 0; count < 3000; count++) {
    const placed = order(office, buyers[count % buyers.length], wares[count % wares.length])
    if (typeof placed !== 'string' && count % 3) payOrder(office, placed[0])
  }
  const begin = performance.now()
  office.advance(30 * day * 1000)
  expect(performance.now() - begin).toBeLessThan(5000)
})

it('takes large carts, but limits unpaid orders', () => {
  const { office, user } = phoneAt(new Office(), '13800000001')
  const cart = Array.from({ length: 200 }, (_, line) => wares[line % wares.length])
  expect(order(office, user, ...cart)).toHaveLength(200)
  while (typeof order(office, user, ...cart) !== 'string');
  office.advance((day + hour) * 1000)
  expect(order(office, user, wares[0])).toHaveLength(1)
})
