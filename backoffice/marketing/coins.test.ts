/*
 * Runs coin transfers and payouts against a simulated office whose clock the tests move by hand. A
 * shared setup signs in one member, settles what is already due and returns helpers for
 * transferring money and reading both purses. One test checks refusals and a round trip, another
 * follows the income over two noons, and the last compounds the daily income without an office.
 */
import { expect, it } from 'vitest'
import { payPassword } from '../accounts/people.ts'
import { dayAt, dayNumbered } from '../core/calendar.ts'
import { md5 } from '../core/signature.ts'
import { price } from '../money.ts'
import { phoneAt } from '../testing.ts'
import { balance } from '../trade/books.ts'
import { incomeOf } from '../trade/coins.ts'

/** A member without coins, at eight in the morning. */
function investor() {
  const phone = phoneAt(undefined, '13800000001')
  const { office, user, post } = phone
  // The first call books everything that is already due.
  balance(office, user)
  // Hour 32 of today is eight tomorrow morning, so the clock moves forward whatever the present
  // time is. `advance` takes milliseconds.
  office.advance((dayAt(office.seconds()).at(32) - office.seconds()) * 1000)
  const prove = async () => (await post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken
  const transfer = async (type: 0 | 1, money: string) =>
    post('block/transfer', { type, money, verifyToken: await prove() })
  const purses = () => [balance(office, user), balance(office, user, 'coins')]
  return { ...phone, transfer, purses, at: (hour: number) => dayAt(office.seconds()).at(hour) }
}

it('moves only existing money, asks for the pay password, and doesn’t count it as income or expense', async () => {
  const { get, post, transfer, purses } = investor()
  const turnover = async () => {
    const { incomeTotal, outTotal } = (await get('user_money/index')).data
    return { incomeTotal, outTotal }
  }
  const [money] = purses()
  const before = await turnover()
  // One yuan passes the checks of amount and balance, so it's the missing token that gets refused.
  expect(await post('block/transfer', { type: 0, money: 1 })).toMatchObject({ code: 0, msg: '请输入支付密码' })
  expect(await transfer(0, price(money + 1))).toMatchObject({ code: 0, msg: '余额不足' })
  expect(await transfer(1, '0.01')).toMatchObject({ code: 0 })
  expect(await transfer(0, '-1')).toMatchObject({ code: 0 })
  expect(purses()).toEqual([money, 0])

  expect(await transfer(0, '20.50')).toMatchObject({ code: 1 })
  expect(purses()).toEqual([money - 2050, 2050])
  expect(await turnover()).toEqual(before)
  expect(await transfer(1, '20.5')).toMatchObject({ code: 1 })
  expect(purses()).toEqual([money, 0])
  expect(await turnover()).toEqual(before)
})

it('pays income on coins at noon each day', async () => {
  const { office, get, transfer, purses, at } = investor()
  await transfer(0, '300')
  const first = incomeOf(30_000, dayAt(office.seconds()))
  office.advance((at(12) - office.seconds()) * 1000)
  expect(purses()[1]).toBe(30_000 + first)
  await transfer(0, '10')
  // It's now 23:00 on the same day: the ten yuan that came in after noon are there, but have
  // earned nothing yet.
  office.advance(11 * 3_600_000)
  expect(purses()[1]).toBe(31_000 + first)

  // The second noon passes without any call.
  const second = incomeOf(31_000 + first, dayAt(at(36)))
  office.advance(24 * 3_600_000)
  expect(purses()[1]).toBe(31_000 + first + second)

  const now = new Date(office.now())
  const month = String(now.getMonth() + 1).padStart(2, '0')
  const { data } = await get('block/income', { years: now.getFullYear(), month, page: 1 })
  // The clock stands at 23:00 on the second day, so `at(12)` is the same noon that was `at(36)`
  // before the advance. The latest income comes first.
  expect(data.list[0]).toEqual({ money: second / 100, create_time: at(12) })
  expect((await get('block/conutMoney')).data).toMatchObject({ income: (first + second) / 100 })
})

it('doesn’t double an amount within five years', () => {
  const [begin, years] = [100_000, 5]
  let held = begin
  // Each day's income is added to the sum, so this is compound growth from 1000 yuan over 1825
  // days.
  for (let day = 0; day < years * 365; day++) held += incomeOf(held, dayNumbered(20_000 + day))
  expect(held).toBeGreaterThan(begin)
  expect(held).toBeLessThan(2 * begin)
})
