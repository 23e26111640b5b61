import { expect, it, onTestFinished, vi } from 'vitest'
import { day } from '../core/calendar.ts'
import { phoneAt } from '../testing.ts'
import { userByUid } from '../accounts/users.ts'
import { mayResell } from '../mall/small-shops.ts'
import { posts } from '../content/square.ts'
import { Office } from '../office.ts'
import { caseOf } from '../trade/orders.ts'
import { trade } from '../trade/state.ts'
import { liveOn } from './days.ts'

it('lives on from day to day, and swells nothing', async () => {
  const { office, get } = phoneAt(undefined, '13800000001')
  const merchant = phoneAt(office, '13800000006')
  const open = () => trade(office).orders.filter((order) => !Object.isFrozen(order)).length
  const pass = (days: number) => {
    // In longer steps money goes back for what the evening between them would have sent.
    const steps = 4
    for (let passed = 0; passed < days * steps; passed++) {
      office.advance((day * 1000) / steps)
      liveOn(office)
    }
  }
  liveOn(office)
  const [first, opening] = [trade(office).orders.length, open()]

  pass(45)
  expect(office.failures).toEqual([])
  const lately = office.seconds() - 4 * day
  const since = ({ time, create_time = time }: { time?: number; create_time?: number }) => Number(create_time)
  expect(since((await get('sun_burn/index')).data[0])).toBeGreaterThan(lately)
  expect(since((await get('short_video/getPostVideo')).data[0])).toBeGreaterThan(lately)
  expect((await get('user_fans/index')).data.user.monthCount).toBeGreaterThan(0)
  expect((await get('ran_king/index', { rankTime: 1 })).data[0].length).toBeGreaterThan(3)
  expect((await get('user_fans_list/index', { type: 'month' })).data.length).toBeGreaterThan(0)

  // Nobody played the merchant: all has been sent but what came last.
  const { mallStoreId, o2oStoreId } = merchant.user.merchant!
  const sold = trade(office).orders.filter(
    ({ store, since }) => [mallStoreId, o2oStoreId].includes(store!) && since.paid! > office.seconds() - 30 * day,
  )
  expect(sold.length).toBeGreaterThan(20)
  expect(sold.filter(({ state }) => state === 'refunded').length).toBeLessThan(sold.length / 5)

  const resellers = trade(office).orders.flatMap(({ incomes }) => incomes.filter(({ kind }) => kind === 'shop'))
  expect(resellers.filter(({ uid }) => !mayResell(office, userByUid(office, uid)!))).toEqual([])

  expect(trade(office).orders.length - first).toBeLessThan(45 * 13)
  // What is done needn't be looked at again when something is written.
  expect(open()).toBeLessThan(opening + 150)
  const known = [trade(office).orders.length, posts(office).length]
  liveOn(office)
  expect([trade(office).orders.length, posts(office).length]).toEqual(known)
})

it.each([
  ['behind for a moment', -400, false],
  ['ahead for a moment', 365, false],
  ['behind while the server starts', -400, true],
])('ends and repeats nothing when the clock is a year %s', (_, days, isStart) => {
  const right = Date.now()
  const setClock = (ahead: number) => vi.useFakeTimers({ now: right + ahead * day * 1000, toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const look = (office: Office) => {
    office.catchUp()
    liveOn(office)
    return trade(office).orders.map(({ id, state }) => `${id} ${state}`)
  }
  setClock(0)
  const before = new Office()
  const known = look(before)

  setClock(days)
  const office = isStart ? Object.assign(new Office(), { data: before.data }) : before
  expect(look(office)).toEqual(known)
  setClock(0)
  expect(look(office)).toEqual(known)
})

it('takes what a local shop brings, also from a merchant who looks in every day', async () => {
  const { office, user, get } = phoneAt(undefined, '13800000006')
  for (let days = 0; days < 14; days++) {
    liveOn(office)
    await get('user/userTrigger')
    office.advance(day * 1000)
  }
  const brought = trade(office).orders.filter(
    ({ store, voucher, since }) =>
      store === user.merchant!.o2oStoreId && voucher?.pickUp === false && since.paid! > office.seconds() - 14 * day,
  )
  expect(brought.length).toBeGreaterThan(0)
  expect(brought.filter((order) => caseOf(office, order)?.reason === '商家未按时发货')).toEqual([])
})
