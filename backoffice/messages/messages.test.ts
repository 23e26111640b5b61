/*
 * Checks the message lists, the unread count and the push messages as a phone gets them. Every
 * test starts from a new `Office`, so none sees the messages of another, and time passes only
 * through `office.advance`. Reading a list with `push_log/getPushLog` also marks it as read, so
 * the order of calls within a test matters.
 */
import { expect, it } from 'vitest'
import { register, userByUid } from '../accounts/users.ts'
import { findGoods, goodsOn } from '../goods/catalogue.ts'
import { price } from '../money.ts'
import { Office } from '../office.ts'
import type { PhoneEvent } from '../phones.ts'
import { phoneAt } from '../testing.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { decide, withdraw } from '../trade/withdrawals.ts'
import { followNews } from './broadcast.ts'
import { notify } from './inbox.ts'

const start = (mobile = '13800000002') => phoneAt(new Office(), mobile)

it('asks for a new login after the end of a session, but not from guests', async () => {
  const { office, get } = start()
  // A second login with the same number ends the session of the first phone. That phone gets 401
  // instead of being served as a guest, while a phone that never logged in gets the list.
  phoneAt(office, '13800000002')
  expect(await get('push_log/getPushLog', { type: 3 })).toMatchObject({ code: 401 })
  expect(await phoneAt(office).get('push_log/getPushLog', { type: 3 })).toMatchObject({ code: 1 })
})

it('counts new messages until their list is opened', async () => {
  const { office, user, get } = start()
  // Any `type` other than 2 asks for the user's own categories rather than those of a shop.
  const isNew = async (id: number) => {
    const { data } = await get('push_log/cateList', { type: 1 })
    return data.find((category: { id: number }) => category.id === id).hasNew
  }
  // Opening the list first clears what a new office already holds in kind 3. Other kinds may still
  // have unread messages, so the total is compared with `before` and not with zero.
  await get('push_log/getPushLog', { type: 3 })
  const { data: before } = await get('push_log/getPushDot')
  notify(office, user, { kind: 3, title: '返利到账', content: '1元', type: 'buy', extra: { money: 1 } })
  expect(await isNew(3)).toBe('true')
  expect(await get('push_log/getPushDot')).toMatchObject({ data: before + 1 })

  const { data } = await get('push_log/getPushLog', { type: 3 })
  // The list is sorted by time, so the new message comes first. Its `extra` arrives as JSON text,
  // not as an object.
  expect(data.data[0]).toMatchObject({ title: '返利到账', type: 'buy', extra: '{"money":1}' })
  expect(await isNew(3)).toBe('false')
  expect(await get('push_log/getPushDot')).toMatchObject({ data: before })
})

it('publishes hot goods each day, and notices and activities each week', async () => {
  const { office, get } = start()
  // Gives the newest entry of a kind, and marks that kind as read on the way.
  const latest = async (type: number, more = {}) => (await get('push_log/getPushLog', { type, ...more })).data.data[0]
  const before = [await latest(1), await latest(2), await latest(8, { apitype: 'jd' })]
  expect(findGoods(before[0].goodsType, before[0].pushId)).toBeDefined()
  // The paragraphs of a notice are sent with their markup escaped.
  expect(before[1].intro).toContain('&lt;p&gt;')
  expect(JSON.parse(before[2].content).content).toMatchObject({ openType: 'win' })
  // The first two categories have nothing new because `latest` has just opened their lists. An
  // empty object matches any category, so for the others only their presence is checked.
  expect(await get('push_log/cateList')).toMatchObject({ data: [{ hasNew: 'false' }, { hasNew: 'false' }, {}, {}, {}] })

  office.advance(7 * 24 * 60 * 60_000)
  expect(await get('push_log/cateList')).toMatchObject({ data: [{ hasNew: 'true' }, {}, {}, {}, {}] })
  // The tab is named by `style` this time and by `apitype` before, since the call accepts either.
  const after = [await latest(1), await latest(2), await latest(8, { style: 'jd' })]
  for (const [index, { title }] of after.entries()) expect(title).not.toBe(before[index].title)
})

it('sends push messages about news, except for kinds that the user has switched off', () => {
  const { office, user } = start()
  user.push = '2,3'
  followNews(office)
  const heard: string[] = []
  office.phones.listen(`u${user.uid}`, (event) => event.name === 'push' && heard.push(event.data.title))
  // Seven days in a row contain one Thursday, the day of notices and activities, and seven
  // mornings with hot goods.
  for (let day = 0; day < 7; day++) office.advance(24 * 60 * 60_000)
  // Comparing sets ignores repeats, but still fails if a title is missing or if one of a
  // switched-off kind was heard.
  expect(new Set(heard)).toEqual(new Set(['系统通知', '官方活动']))
})

it('gives the tabs of activities, and the pages of each', async () => {
  const { get } = start()
  const { data: tabs } = await get('push_log/getActivitycate')
  expect(tabs.list).toHaveLength(tabs.type.length)
  // A tab has one activity a week over 180 days, which makes 25 or 26. So page 1 is full, page 2
  // has the few that remain, and page 3 is refused as empty.
  const ask = (page: number) => get('push_log/getPushLog', { type: 8, apitype: tabs.type[1], page })
  expect((await ask(1)).data.data).toHaveLength(20)
  expect((await ask(2)).data.data.length).toBeLessThan(20)
  expect(await ask(3)).toMatchObject({ code: 0 })
})

it('tells inviters about new fans, and merchants about their own orders', async () => {
  const { office, user, get } = start('13800000006')
  const { uid } = register(office, { inviter: user.uid, username: '新来的' })
  expect((await get('push_log/getPushLog', { type: 4 })).data.data[0]).toMatchObject({ type: 'fanRegister' })
  const { data: before } = await get('push_log/getPushDot', { shopid: 501 })
  // This message goes to the new fan, so it must not raise the merchant's count. Only the next one
  // does, hence `before + 1`.
  notify(office, userByUid(office, uid)!, { kind: 6, title: '新订单', content: '' })
  notify(office, user, {
    kind: 6,
    title: '新订单',
    content: '一件\r\n到店取货',
    extra: { orderType: 'o2o', is_goshop: 1 },
  })
  expect(await get('push_log/cateList', { type: 2 })).toMatchObject({ data: [{}, { id: 6, hasNew: 'true' }, {}] })
  expect(await get('push_log/getPushDot', { shopid: 501 })).toMatchObject({ data: before + 1 })
  // `extra` decides here: "o2o" leads to kind 6, although `type` says 5.
  expect((await get('push_log/getPushLog', { type: 5, extra: 'o2o' })).data.data[0]).toMatchObject({ title: '新订单' })
})

it('sends messages about expected income, paid income and failed withdrawals', async () => {
  const { office, user, get } = start('13800000004')
  const heard: PhoneEvent[] = []
  office.phones.listen(`u${user.uid}`, (event) => heard.push(event))
  const titles = () => heard.map(({ data }) => (data as { title: string }).title)
  const notices = async (type: number) => (await get('push_log/getPushLog', { type })).data.data
  const latest = async (type: number) => (await notices(type))[0]

  const { number, incomes } = bookOrder(office, user, goodsOn('tb')[3], '2000000000000000001')
  // An order can bring income to several users. The user's own share is in cents, and the message
  // shows it in yuan with two decimals.
  const money = price(incomes.find(({ uid }) => uid === user.uid)!.amount)
  const paid = await latest(3)
  expect(paid).toMatchObject({ type: 'buy', title: `预估收益${money}元` })
  expect(JSON.parse(paid.extra)).toMatchObject({
    money,
    orderId: number,
    orderType: expect.stringMatching(/天猫|淘宝/),
  })
  expect(titles()).toEqual([paid.title])

  // The reason given for the refusal has to reach the user in the text of the message.
  decide(office, withdraw(office, user, 'money', 100)!, '支付宝账号有误')
  expect(titles().at(-1)).toBe('提现失败')
  expect(await latest(4)).toMatchObject({ type: 'withdrawError', content: expect.stringContaining('支付宝账号有误') })
  office.advance(70 * 24 * 60 * 60_000)
  // The message is still new, although it is weeks old.
  const { data: categories } = await get('push_log/cateList', { type: 1 })
  // This must come before `notices(3)` below, which would mark the list as read. The three-day
  // limit in `unread` applies to the operator's news alone, not to messages about income.
  expect(categories).toContainEqual(expect.objectContaining({ id: 3, hasNew: 'true' }))
  const arrived = { type: 'downBuy', title: `收益${money}元已到账` }
  // Other income may be paid in the same period, so the message is looked for anywhere on the
  // page.
  expect(await notices(3)).toContainEqual(expect.objectContaining(arrived))
  // There was one push message for all that was paid at the same time.
  expect(titles().slice(2)).toEqual([expect.stringMatching(/^收益.*元已到账$/)])
})

it('no longer names a fan who has closed the account', async () => {
  const { office, get } = start()
  const texts = async () => JSON.stringify((await get('push_log/getPushLog', { type: 4 })).data)
  expect(await texts()).toContain('周可可 通过您的邀请')
  // The fan closes the account from a phone of their own. The inviter keeps the message, with a
  // general name in place of the fan's.
  await phoneAt(office, '13800000003').post('user/cancel')
  expect(await texts()).toContain('已注销用户 通过您的邀请')
  expect(await texts()).not.toContain('周可可')
})
