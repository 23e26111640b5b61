import { md5 } from 'js-md5'
import { expect, it } from 'vitest'
// This import has to be the first: it loads the modules in the right order.
import { phoneAt } from '../testing.ts'
import { payPassword } from '../accounts/people.ts'
import { pay } from '../partners/payment.ts'
import { balance, book } from '../trade/books.ts'
import { ordersOf } from '../trade/orders.ts'
import { riseFor } from '../accounts/grades.ts'
import { robotSettings } from './settings.ts'
import { subscriptions } from './subscriptions.ts'

const day = 24 * 60 * 60

function start(mobile: string) {
  const phone = phoneAt(undefined, mobile)
  const { office, get, post, user } = phone
  return {
    ...phone,
    /** In how many days the robot stops working. */
    daysLeft: async () => Math.round(((await get('billing_robot/uesr')).data.end_time - office.seconds()) / day),
    prove: async () => (await post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken,
    order: async () => (await post('billing_robot/getOrderInfo')).data as string,
    end: () => (subscriptions(office)[user.uid].end_time = office.seconds() - 5 * day),
  }
}

it('adds thirty days to the remaining time with each way of payment', async () => {
  const { office, user, get, post, prove, order, daysLeft, end } = start('13800000004')
  expect(await get('billing_robot/uesr')).toMatchObject({ code: 0 })
  await pay(office, await order())
  expect(await daysLeft()).toBe(30)

  book(office, user, { purse: 'money', amount: 10_000, name: '退款' })
  const money = balance(office, user)
  expect(await post('billing_robot/successOnLine')).toMatchObject({ code: 0, msg: '请输入支付密码' })
  expect(await post('billing_robot/successOnLine', { verifyToken: await prove() })).toMatchObject({ code: 1 })
  expect(await daysLeft()).toBe(60)
  expect(money - balance(office, user)).toBe(3900)

  end()
  await pay(office, await order())
  expect(await daysLeft()).toBe(30)
})

it('ends when a level that is paid by the month ends', async () => {
  const { office, user, get, daysLeft } = start('13800000004')
  riseFor(office, user, robotSettings(office).power_status!, 30)
  expect(await get('billing_robot/billingApplyBuy')).toMatchObject({ code: 1 })
  expect(await daysLeft()).toBe(30)
})

it('is free for ever for members of a certain level', async () => {
  const beginner = start('13800000004')
  expect(await beginner.get('billing_robot/billingApplyBuy')).toMatchObject({ code: 0, msg: '您未达到开通条件' })

  const { office, user, get, post, order } = start('13800000002')
  const unpaid = await order()
  expect(await get('billing_robot/billingApplyBuy')).toMatchObject({ code: 1 })
  expect(await post('billing_robot/getOrderInfo')).toMatchObject({ code: 0 })
  await pay(office, unpaid)
  expect(ordersOf(office, user)[0].state).toBe('refunded')
  expect((await get('billing_robot/uesr')).data.end_time).toBe(2147483647)
})
