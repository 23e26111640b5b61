import { expect, it } from 'vitest'
import { payPassword } from '../accounts/people.ts'
import { dayAt } from '../core/calendar.ts'
import { md5 } from '../core/signature.ts'
import { price } from '../money.ts'
import { phoneAt } from '../testing.ts'
import { balance } from '../trade/books.ts'
import { riseOn } from '../trade/coins.ts'

/** A member without coins, at eight in the morning. */
function investor() {
  const phone = phoneAt(undefined, '13800000001')
  const { office, user, post } = phone
  // Opens the books, so that what is due by then is done.
  balance(office, user)
  office.advance((dayAt(office.seconds()).at(32) - office.seconds()) * 1000)
  const prove = async () => (await post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken
  const transfer = async (type: 0 | 1, money: string) =>
    post('block/transfer', { type, money, verifyToken: await prove() })
  const purses = () => [balance(office, user), balance(office, user, 'coins')]
  return { ...phone, transfer, purses, at: (hour: number) => dayAt(office.seconds()).at(hour) }
}

it('moves no money that is not there, and none without the pay password', async () => {
  const { post, transfer, purses } = investor()
  const [money] = purses()
  expect(await post('block/transfer', { type: 0, money: 1 })).toMatchObject({ code: 0, msg: '请输入支付密码' })
  expect(await transfer(0, price(money + 1))).toMatchObject({ code: 0, msg: '余额不足' })
  expect(await transfer(1, '0.01')).toMatchObject({ code: 0 })
  expect(await transfer(0, '-1')).toMatchObject({ code: 0 })
  expect(purses()).toEqual([money, 0])

  expect(await transfer(0, '20.50')).toMatchObject({ code: 1 })
  expect(purses()).toEqual([money - 2050, 2050])
  expect(await transfer(1, '20.5')).toMatchObject({ code: 1 })
  expect(purses()).toEqual([money, 0])
})

it('pays each noon for what was there by then', async () => {
  const { office, get, transfer, purses, at } = investor()
  await transfer(0, '10')
  const rate = riseOn(dayAt(office.seconds()))
  office.advance((at(12) - office.seconds()) * 1000)
  expect(purses()[1]).toBe(1000 + 10 * rate)
  await transfer(0, '10')
  office.advance(11 * 3_600_000)
  expect(purses()[1]).toBe(2000 + 10 * rate)

  // A server that was off for two days catches up.
  const tomorrow = Math.round(((2000 + 10 * rate) * riseOn(dayAt(at(36)))) / 100)
  office.advance(24 * 3_600_000)
  expect(purses()[1]).toBe(2000 + 10 * rate + tomorrow)

  const now = new Date(office.now())
  const month = String(now.getMonth() + 1).padStart(2, '0')
  const { data } = await get('block/income', { years: now.getFullYear(), month, page: 1 })
  expect(data.list[0]).toEqual({ money: tomorrow / 100, create_time: at(12) })
  expect((await get('block/conutMoney')).data).toMatchObject({ income: (10 * rate + tomorrow) / 100 })
})
