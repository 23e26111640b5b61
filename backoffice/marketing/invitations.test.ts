/*
 * Checks the rewards for invited friends and the income ranking through the phones' endpoints. The
 * first test uses a chain of three, in which one member has invited the inviter and the inviter
 * brings a new friend, and moves the clock until the friend's orders are final. The second
 * compares the ranking with the user's own report.
 */
import { expect, it } from 'vitest'
import { register } from '../accounts/users.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { bookOrder } from '../trade/affiliate.ts'

const day = 24 * 60 * 60_000

it('pays each reward for a new friend once, after the time for returning the order is over', async () => {
  const office = new Office()
  const inviter = phoneAt(office, '13800000004')
  const above = phoneAt(office, '13800000003')
  const friend = register(office, { username: '小满', inviter: inviter.user.uid })
  const campaign = async ({ get } = inviter) => (await get('pull_people/index')).data

  // It costs more than 500 yuan after the coupon, so a single order passes both the 20 yuan for
  // the first reward and the 500 yuan for shopping.
  const dear = goodsOn('jd').find(({ price, coupon }) => price - coupon > 50_000)!
  bookOrder(office, friend, dear, '1234567890')
  expect(await campaign()).toMatchObject({ activ_prize: 0, my_invite: [{ i_username: '小满', activ_prize_type: 1 }] })

  office.advance(70 * day)
  // This order would reach both thresholds again, yet the sums below must stay at 3 and 10.
  bookOrder(office, friend, dear, '1234567891')
  office.advance(70 * day)
  expect(await campaign()).toMatchObject({
    activ_prize: 3,
    shop_prize: 10,
    my_invite: [{ activ_prize: 3, activ_prize_type: 2, shop_prize_type: 2, meet_prize_type: 1 }],
  })
  const { data: incomes } = await inviter.get('user_money/moneyRecord', { type: 'income', pageSize: 50 })
  const rewards = incomes.filter(({ name }: { name: string }) => /拉新|粉丝/.test(name))
  // The latest comes first: the reward of 3 for the first order was booked before the 10 for
  // shopping.
  expect(rewards).toMatchObject([{ money: 10 }, { money: 3 }])

  // The inviter's own inviter gets a reward, too.
  const { my_invite: fans } = await campaign(above)
  const fan = fans.find(({ i_username }: { i_username: string }) => i_username === inviter.user.username)
  expect(fan).toMatchObject({ meet_prize: 5, meet_prize_type: 2 })
})

it('ranks users by the income that their own reports show', async () => {
  const { get, user } = phoneAt(new Office(), '13800000002')
  const [ranked, [own]] = (await get('ran_king/index', { rankTime: 0 })).data
  expect(own.name).toBe(user.username)
  expect(Number(own.money)).toBe((await get('performance')).data.today_estimate)
  const incomes = ranked.map(({ money }: { money: string }) => Number(money))
  expect(incomes).toEqual(incomes.toSorted((one: number, other: number) => other - one))
})
