import { describe, expect, it } from 'vitest'
import { payPassword } from '../accounts/people.ts'
import { register, userByMobile } from '../accounts/users.ts'
import { md5 } from '../core/signature.ts'
import { goodsOn } from '../goods/catalogue.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { bookOrder } from '../trade/affiliate.ts'

const day = 24 * 60 * 60_000

/** Adds up amounts without rounding errors. */
const sum = (amounts: number[]) => Math.round(amounts.reduce((all, amount) => all + amount, 0) * 100) / 100

const periods = ['today', 'yesterday', 'month', 'lastmonth']

const people = ['13800000001', '13800000002', '13800000003', '13800000004', '13800000005', '13800000006']

it.each(people)('gives the same amounts on all screens of %s', async (mobile) => {
  const { get } = phoneAt(new Office(), mobile)
  const read = async (endpoint: string, fields = {}) => (await get(endpoint, fields)).data
  const wallet = await read('user_money/index')
  // Income that wasn't spent is in the wallet or in coins.
  const coins = await read('block/conutMoney')
  expect(sum([wallet.incomeTotal, -wallet.outTotal])).toBe(sum([wallet.money, coins.total, -coins.income]))
  const headline = await read('performance')
  const info = await read('user/getUserInfo')
  expect([headline.money, Number(info.money), (await read('user_extract/info')).user.money]).toEqual(
    Array(3).fill(wallet.money),
  )
  expect(Number((await read('user/userEstimate')).lastMonth)).toBe(headline.lastmonth_estimate)

  for (const time of periods) {
    const { my, team, Operator } = await read('performance/incomeStatement', { time, apitype: 'all' })
    const lists = [
      await read('performance/perLists', { time, earningType: 0 }),
      await read('performance/perLists', { time, earningType: 1 }),
    ]
    expect([my, team]).toEqual(lists.map(({ all }) => all))
    for (const { all, ...platforms } of lists) {
      const figures = Object.values(platforms) as { expected: number; total: number }[]
      expect([sum(figures.map(({ expected }) => expected)), sum(figures.map(({ total }) => total))]).toEqual([
        all.expected,
        all.total,
      ])
    }
    expect(sum([Operator.today_estimate, Operator.month_estimate, Operator.lastmonth_estimate])).toBe(team.account)
    if (time !== 'lastmonth') continue
    expect(sum([my.expected, team.expected])).toBe(headline.lastmonth_estimate)
    expect((await read('performance', { earningType: 0 })).lastmonth_estimate).toBe(my.expected)
  }
})

it.each(people)('gives totals that match the lists of %s', async (mobile) => {
  const office = new Office()
  const { get } = phoneAt(office, mobile)
  async function listed(endpoint: string, fields: Record<string, string | number>, amount: string) {
    const amounts: number[] = []
    for (let page = 1; ; page++) {
      const { data } = await get(endpoint, { ...fields, page })
      if (!data?.length) return sum(amounts)
      // The list has refused withdrawals, too, but their money was given back.
      for (const line of data) amounts.push(line.status === 3 ? 0 : line[amount])
    }
  }
  const month = new Date(office.now() - 20 * day).toLocaleDateString('sv').slice(0, 7)

  for (const side of [0, 1]) {
    const { incomeTotal, outTotal } = (await get('user_money/index', { param: side })).data
    expect(await listed('user_money/moneyRecord', { param: side, type: 'income' }, 'money')).toBe(incomeTotal)
    expect(await listed('user_money/moneyRecord', { param: side, type: 'extract' }, 'money')).toBe(sum([-outTotal]))
    const bills = { type: side, time: month }
    const { month_money, ...parts } = (await get('mall_bill/monthSum', bills)).data
    expect(sum(Object.values(parts))).toBe(await listed('mall_bill/index', bills, 'total_money'))
    if (side) expect(sum(Object.values(parts))).toBe(month_money)
  }
})

it("shows the order of a fan to the inviter, and pays the inviter's share when the order is settled", async () => {
  const office = new Office()
  const [fan, agent] = [phoneAt(office, '13800000003'), phoneAt(office, '13800000002')]
  const team = async (orderStatus: string) =>
    (await agent.get('order_record/index', { status: 1, time: 'all', orderStatus })).data.list
  const before = (await agent.get('performance')).data.today_estimate
  const goods = goodsOn('jd').find(({ compared, price }) => !compared && price > 20_000)!
  bookOrder(office, fan.user, goods, '1234567890')

  const [order] = await team('payment')
  expect(order).toMatchObject({ goods_order: '1234567890', order_status: '已付款', shop_type: '京东' })
  expect(order.expected).toBeGreaterThan(0)
  expect(sum([(await agent.get('performance')).data.today_estimate, -before])).toBe(order.expected)
  expect((await fan.get('order_record/index', { keywords: '1234567890' })).data.list).toHaveLength(1)

  office.advance(70 * day)
  const settled = (await team('complete')).find(
    ({ goods_order }: { goods_order: string }) => goods_order === '1234567890',
  )
  expect(settled).toMatchObject({ order_status: '已完成', expected: order.expected })
  const records = (await agent.get('user_money/moneyRecord', { type: 'income', pageSize: 50 })).data
  expect(records).toContainEqual(expect.objectContaining({ name: '团队收益', money: order.expected }))
})

describe('a withdrawal', () => {
  function start() {
    const phone = phoneAt(new Office(), '13800000001')
    const prove = async () =>
      (await phone.post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken
    return {
      ...phone,
      ask: async (money: string, isProved = true) =>
        phone.post('user_extract', { money, type: 0, verifyToken: isProved ? await prove() : '' }),
      wallet: async () => (await phone.get('user_money/index')).data,
    }
  }

  it('takes the money at once and is paid out the next day', async () => {
    const { office, get, ask, wallet } = start()
    const before = await wallet()
    expect(await ask('30', false)).toMatchObject({ code: 0, msg: '请输入支付密码' })
    expect(await ask('0.5')).toMatchObject({ code: 0 })
    expect(await ask(String(before.money + 1))).toMatchObject({ code: 0, msg: '余额不足' })
    expect(await ask('30')).toMatchObject({ code: 1 })
    expect(await wallet()).toMatchObject({ money: sum([before.money, -30]), noset: 30 })
    const [asked] = (await get('user_extract/extractDetail', { type: 0 })).data
    expect(asked).toMatchObject({ money: -30, status: 0 })

    office.advance(day + 1000)
    expect(await wallet()).toMatchObject({ noset: 0, set: before.set + 30 })
    expect((await get('user_money/moneyRecord', { type: 'extract' })).data[0]).toMatchObject({
      name: '提现',
      status: 1,
    })
  })
})

it('gives a monthly total that matches the bills, and shows a bill only to its user', async () => {
  const { get, office } = phoneAt(new Office(), '13800000002')
  const [latest] = (await get('mall_bill/index', { type: 0 })).data
  const date = new Date(latest.create_time * 1000)
  const time = `${date.getFullYear()}-${date.getMonth() + 1}`
  const lines = (await get('mall_bill/index', { type: 0, time, pageSize: 50 })).data
  expect(lines).not.toEqual([])
  const { data } = await get('mall_bill/monthSum', { type: 0, time })
  expect(sum(Object.values(data))).toBe(sum(lines.map(({ total_money }: { total_money: number }) => total_money)))
  expect((await get('mall_bill/details', { id: lines[0].id })).data).toEqual(lines[0])
  const stranger = phoneAt(office, '13800000001')
  expect((await stranger.get('mall_bill/details', { id: lines[0].id })).data).toEqual({})
  const dear = (await get('mall_bill/index', { type: 0, time, min_price: 100, pageSize: 50 })).data
  expect(dear.every(({ total_money }: { total_money: number }) => total_money >= 100)).toBe(true)
})

it('counts the same number of fans on all screens, new ones included', async () => {
  const { office, user, get } = phoneAt(new Office(), '13800000002')
  const read = async (endpoint: string, fields = {}) => (await get(endpoint, fields)).data
  const levelled = async (level: number) => {
    const counts = await read('user_fans/index', { level })
    const type = level + 1
    const { tongjinum, tongji } = await read('user_fans_detailed/index2', { type })
    const { ordinary, member, agent, operator } = await read('user_fans_detailed', { type })
    const activity: number[] = Object.values(await read('user_fans_detailed/fansActive', { type }))
    const listed = (await read('user_fans/agentList', { level, pageSize: 50 })) as unknown[]
    const byLevel = tongji.flat().map(({ num }: { num: number }) => num)
    const all = counts.user.allCount
    expect([tongjinum, sum(byLevel), ordinary + member + agent + operator, sum(activity), listed.length]).toEqual(
      Array(5).fill(all),
    )
    return all
  }
  const before = [await levelled(0), await levelled(1)]

  const fan = userByMobile(office, '13800000003')!
  register(office, { username: '新来的', inviter: user.uid })
  register(office, { username: '新来的朋友', inviter: fan.uid })
  expect([await levelled(0), await levelled(1)]).toEqual(before.map((count) => count + 1))
  expect(await read('user_fans/agentList', { level: 1, time: 'today', keyword: '朋友' })).toMatchObject([
    { name: '新来的朋友', fans: 0, unionOrderCount: 0 },
  ])
  // Another fan of the same inviter has also joined today.
  const invitations = await read('user_fans_list/FansInviteList', { type: 'today' })
  expect(invitations).toContainEqual(expect.objectContaining({ username: fan.username, num: 2 }))
})
