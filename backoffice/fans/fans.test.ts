import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { day } from '../core/calendar.ts'
import { phoneAt } from '../testing.ts'
import { userByUid } from '../accounts/users.ts'
import { mayResell } from '../mall/small-shops.ts'
import { posts } from '../content/square.ts'
import { Office } from '../office.ts'
import { caseOf } from '../trade/orders.ts'
import { trade } from '../trade/state.ts'
import { playFans } from './days.ts'

// The number of fans who joined this month, and what happens in an evening, depend on the time. So it is fixed.
const start = new Date(2027, 0, 10, 10).getTime()
const setClock = (ahead = 0) => vi.useFakeTimers({ now: start + ahead * day * 1000, toFake: ['Date'] })
beforeEach(() => void setClock())
afterEach(() => void vi.useRealTimers())

/** Lets so many days pass, in short steps. In longer ones, orders would be refunded before the fans' next evening. */
function pass(office: Office, days: number) {
  const steps = 4
  for (let passed = 0; passed < days * steps; passed++) {
    office.advance((day * 1000) / steps)
    playFans(office)
  }
}

it('has news every day, without lists that grow too long', async () => {
  const { office, get } = phoneAt(undefined, '13800000001')
  const merchant = phoneAt(office, '13800000006')
  const open = () => trade(office).orders.filter((order) => !Object.isFrozen(order)).length
  playFans(office)
  const [first, opening] = [trade(office).orders.length, open()]

  pass(office, 45)
  expect(office.failures).toEqual([])
  const lately = office.seconds() - 4 * day
  const since = ({ time, create_time = time }: { time?: number; create_time?: number }) => Number(create_time)
  expect(since((await get('sun_burn/index')).data[0])).toBeGreaterThan(lately)
  expect(since((await get('short_video/getPostVideo')).data[0])).toBeGreaterThan(lately)
  expect((await get('user_fans/index')).data.user.monthCount).toBeGreaterThan(0)
  expect((await get('ran_king/index', { rankTime: 1 })).data[0].length).toBeGreaterThan(3)
  expect((await get('user_fans_list/index', { type: 'month' })).data.length).toBeGreaterThan(0)

  // The merchant hasn't used the app. All orders except the latest were sent for them.
  const { mallStoreId, o2oStoreId } = merchant.user.merchant!
  const sold = trade(office).orders.filter(
    ({ store, since }) => [mallStoreId, o2oStoreId].includes(store!) && since.paid! > office.seconds() - 30 * day,
  )
  expect(sold.length).toBeGreaterThan(20)
  expect(sold.filter(({ state }) => state === 'refunded').length).toBeLessThan(sold.length / 5)

  const resellers = trade(office).orders.flatMap(({ incomes }) => incomes.filter(({ kind }) => kind === 'shop'))
  expect(resellers.filter(({ uid }) => !mayResell(office, userByUid(office, uid)!))).toEqual([])

  expect(trade(office).orders.length - first).toBeLessThan(45 * 13)
  // Finished orders are frozen, so that writing skips them.
  expect(open()).toBeLessThan(opening + 150)
  const known = [trade(office).orders.length, posts(office).length]
  playFans(office)
  expect([trade(office).orders.length, posts(office).length]).toEqual(known)
})

it('has fans receive deliveries of a local shop, even if its merchant uses the app every day', async () => {
  const { office, user, get } = phoneAt(undefined, '13800000006')
  playFans(office)
  for (let days = 0; days < 14; days++) {
    await get('user/userTrigger')
    pass(office, 1)
  }
  const delivered = trade(office).orders.filter(
    ({ store, voucher, since }) =>
      store === user.merchant!.o2oStoreId && voucher?.pickUp === false && since.paid! > office.seconds() - 14 * day,
  )
  expect(delivered.length).toBeGreaterThan(0)
  expect(delivered.filter((order) => caseOf(office, order)?.reason === '商家未按时发货')).toEqual([])
})
