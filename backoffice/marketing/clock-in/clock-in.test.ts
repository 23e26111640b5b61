import { expect, it } from 'vitest'
// This import has to be the first: it loads the modules in the right order.
import { phoneAt } from '../../testing.ts'
import { payPassword } from '../../accounts/people.ts'
import { register } from '../../accounts/users.ts'
import { dayAt } from '../../core/calendar.ts'
import { md5 } from '../../core/signature.ts'
import { pay } from '../../partners/payment.ts'
import { balance, billsOf } from '../../trade/books.ts'
import { participantsOn, pool, punctual } from './challenge.ts'

const mobile = '13800000002'

function riser(office?: Parameters<typeof phoneAt>[0], number = mobile) {
  const phone = phoneAt(office, number)
  const prove = async () => (await phone.post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken
  /** Moves the clock to an hour of today. Hours from 24 on belong to tomorrow. */
  const until = (hour: number) =>
    phone.office.advance((dayAt(phone.office.seconds()).at(hour) - phone.office.seconds()) * 1000)
  const clockIn = () => phone.get('daily_clock/clockhold')
  return { ...phone, prove, until, clockIn }
}

it('shares the money of all participants among those who clock in on time', async () => {
  const { office, user, get, post, prove, until, clockIn } = riser()
  // The first call books everything that is already due.
  await get('user_money/index')
  until(44)
  const before = balance(office, user)
  expect(await post('daily_clock/balance', { num: 5 })).toMatchObject({ msg: '请输入支付密码' })
  expect(await post('daily_clock/balance', { num: 101, verifyToken: await prove() })).toMatchObject({ code: 0 })
  expect(await post('daily_clock/balance', { num: 5, verifyToken: await prove() })).toMatchObject({ code: 1 })
  expect(await post('daily_clock/balance', { num: 5, verifyToken: await prove() })).toMatchObject({ code: 0 })
  expect(balance(office, user)).toBe(before - 500)
  expect((await get('daily_clock/index')).data.status).not.toBe('3')

  // Another member takes part, too, and misses the time.
  const late = riser(office, '13800000003')
  pay(office, (await late.post('daily_clock/alipay', { num: 20 })).data)

  expect(await clockIn()).toMatchObject({ code: 0, msg: '您未参与今日打卡' })
  until(28)
  expect(await clockIn()).toMatchObject({ msg: '未到打卡时间' })
  until(6)
  expect((await get('daily_clock/index')).data.statusa).toBe('0')
  expect(await clockIn()).toMatchObject({ code: 1 })
  expect(await clockIn()).toMatchObject({ msg: '今日已打卡' })
  expect(await get('daily_clock/Lottery')).toMatchObject({ code: 0 })

  until(9)
  expect(await late.clockIn()).toMatchObject({ msg: '打卡时间已过' })
  const all = participantsOn(office, dayAt(office.seconds()))
  const prize = Math.floor((pool(all) * 500) / pool(punctual(all)))
  expect(prize).toBeGreaterThan(500)
  const prizes = () => billsOf(office, user, 'money').filter(({ name }) => name === '早起打卡瓜分')
  const known = prizes()
  expect(known[0]).toMatchObject({ amount: prize, time: dayAt(office.seconds()).at(9) })
  const { data } = await get('daily_clock/recordlist')
  expect(data.list[0]).toMatchObject({ status: 1, price: 5 })
  expect((await late.get('daily_clock/recordlist')).data.list[0]).toMatchObject({ status: 2, price: 20 })

  office.advance(24 * 3_600_000)
  expect(prizes()).toEqual(known)
})

it('counts a registration for the next morning even if it is paid shortly after midnight', async () => {
  const { office, get, post, until, clockIn } = riser()
  until(23.95)
  const { data: payment } = await post('daily_clock/alipay', { num: 5 })
  office.advance(10 * 60_000)
  pay(office, payment)
  const { list, time } = (await get('daily_clock/recordlist')).data
  expect(dayAt(list[0].create_time).number).toBe(dayAt(time).number - 1)
  until(6)
  expect(await clockIn()).toMatchObject({ code: 1, msg: '打卡成功' })
})

it('doesn’t change the participants of a day when new members join later', () => {
  const { office, until } = riser()
  until(24 + 12)
  const before = participantsOn(office, dayAt(office.seconds()))
  for (let more = 0; more < 9; more++) register(office, {})
  expect(participantsOn(office, dayAt(office.seconds()))).toEqual(before)
})
