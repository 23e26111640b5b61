import os from 'node:os'
import { afterEach, expect, it, vi } from 'vitest'
import { phoneAt } from '../testing.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { day, hour } from '../core/calendar.ts'
import { credit } from '../core/tasks.ts'
import { Office } from '../office.ts'
import type { MallGoods } from '../wares/goods.ts'
import { openingGoods } from '../wares/shelves.ts'
import { balance } from './books.ts'
import { moveToCoins } from './coins.ts'
import { place } from './place.ts'
import type { Order } from './state.ts'
import { payOrder } from './stories.ts'
import { withdraw } from './withdrawals.ts'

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

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it('counts all waiting times from now on after the clock was a year ahead and was set back', async () => {
  const { office, user, get } = phoneAt(new Office(), '13800000001')
  const buy = () => {
    const [bought] = order(office, user, wares[0]) as Order[]
    payOrder(office, bought)
    return bought
  }
  await get('user/userEstimate')
  office.advance(365 * day * 1000)
  buy()
  office.advance(30 * day * 1000)
  const waiting = buy()
  const withdrawal = withdraw(office, user, 'money', 1000)!
  moveToCoins(office, user, 20_000)
  credit(office, user, 'invite')
  credit(office, user, 'invite')

  office.advance(-395 * day * 1000)
  expect(credit(office, user, 'invite')).toBeGreaterThan(0)
  for (let hours = 0; hours < 50; hours++) office.advance(hour * 1000)
  expect([waiting.state, withdrawal.state]).toEqual(['shipped', 'paid'])
  expect(balance(office, user, 'coins')).toBeGreaterThan(20_000)
  expect((await get('user/userEstimate')).data.today).toBe('0.00')
})

it.each([20, 90])('ends nothing early after the clock was %i days behind and was set forward', (days) => {
  const right = Date.now()
  vi.useFakeTimers({ now: right - days * day * 1000, toFake: ['Date'] })
  const { office, user } = phoneAt(new Office(), '13800000001')
  office.catchUp()
  const [bought] = order(office, user, wares[0]) as Order[]
  const food = openingGoods.O.find(({ variants }) => variants.length)!
  const [meal] = order(office, user, food) as Order[]
  for (const one of [bought, meal]) payOrder(office, one)
  vi.setSystemTime(right)
  office.catchUp()
  // If the clock changes by more than a month, the office uses the new time only after two hours.
  vi.spyOn(os, 'uptime').mockReturnValue(os.uptime() + 2 * hour + 1)
  vi.setSystemTime(right + 2 * hour * 1000)
  office.catchUp()
  expect(office.now()).toBe(right + 2 * hour * 1000)
  expect(bought.state).toBe('shipped')
  expect(meal.voucher!.until).toBeGreaterThan(office.seconds() + 29 * day)
  office.advance(9 * day * 1000)
  expect(bought.state).toBe('shipped')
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

it('keeps the dates of orders when the host of a virtual machine has slept for a weekend', () => {
  vi.useFakeTimers({ now: new Date(2027, 2, 19, 18), toFake: ['Date'] })
  const { office, user } = phoneAt(new Office(), '13800000001')
  const [bought] = order(office, user, wares[0]) as Order[]
  payOrder(office, bought)
  const since = { ...bought.since }
  vi.setSystemTime(new Date(2027, 2, 22, 9))
  office.catchUp()
  expect(bought.since).toMatchObject(since)
})
