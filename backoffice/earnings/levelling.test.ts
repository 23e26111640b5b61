import { expect, it } from 'vitest'
// This import has to be the first: it loads the modules in the right order.
import { phoneAt } from '../testing.ts'
import { register } from '../accounts/users.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { pay } from '../partners/payment.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { ordersOf } from '../trade/orders.ts'

const day = 24 * 60 * 60_000

const member = '13800000004'

it('lowers the level when the paid months are over, but keeps one that was bought for ever', async () => {
  const { office, user, post } = phoneAt(undefined, member)
  const buy = async (id: number, type: string) =>
    pay(office, (await post('leve_up/alipayOrderPayment', { id, type })).data)
  await buy(1, 'month')
  await buy(1, 'month')
  await buy(12, 'month')
  expect(user.grade).toBe(2)
  expect(await post('leve_up/alipayOrderPayment', { id: 1, type: 'month' })).toMatchObject({ msg: '您已是代理商' })

  office.advance(32 * day)
  expect(user.grade).toBe(1)
  office.advance(31 * day)
  expect(user.grade).toBe(0)

  await buy(1, 'month')
  await buy(3, 'yongjiu')
  office.advance(400 * day)
  expect(user.grade).toBe(3)
})

it('raises the level without payment when all conditions of one way are met', async () => {
  const { office, user, get } = phoneAt(undefined, member)
  const upgrade = async () => (await get('leve_up/upgrade', { id: 1 })).data.status
  const [goods] = goodsOn('tb')
  const invite = (index: number) => register(office, { username: `新粉丝${index}`, inviter: user.uid })
  const fans = [1, 2, 3, 4, 5].map(invite)
  for (const fan of fans.slice(1)) bookOrder(office, fan, goods, `A${fan.uid}`)
  expect((await get('leve_up/getCateDetail', { id: 1 })).data.info.one.zhi).toBe(4)
  expect(await upgrade()).toBe(1)

  bookOrder(office, fans[0], goods, 'A1')
  user.upgradeInReview = true
  expect(await upgrade()).toBe(4)
  user.upgradeInReview = false
  expect(await upgrade()).toBe(2)
  expect(user.grade).toBe(1)
  expect(ordersOf(office, user).some(({ source }) => source === 'U')).toBe(false)
})
