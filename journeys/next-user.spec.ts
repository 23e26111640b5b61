import { accountOf, goOnAir, openingGoods, signIn, userByMobile } from '../backoffice/index.ts'
import type { Route } from '../src/core/open'
import { expect, test } from './support/app'
import { cards, openGoods } from './support/goods'
import { haveRobot } from './support/robot'

const [former, next] = ['13800000003', '13800000004']
test.use({ settings: { carrier: '' } })

/** Pages that show, send or pay something for the current user. */
const screens: Route[] = [
  'user/site',
  'user/push',
  'user/address',
  'user/order-win',
  'user/my-wallet-win',
  'user/my-team',
  'user/score-record-win',
  'mall/shopping-cart-win',
  'my-store/mystore-index',
  'marketing/block-chain',
  'marketing/share-banner',
  'marketing/my-invite',
  'videolive/anchor-apply',
  'videolive/videolive-mycenter',
  'mall-user/merchants-enter',
  'robot/robot-index',
  'vipcard/vipcard-mycard',
  'videolive/videolive-liveroom-win',
]

test.describe('after an anchor has used the phone', () => {
  test.use({ account: former })

  test('the next user finds no data of the anchor', async ({ phone, page, office }) => {
    const [anchor, user] = [former, next].map((mobile) => userByMobile(office, mobile)!)
    await phone.started()
    await haveRobot(phone, former)
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    await expect(phone.frame('root', 'user').getByText(anchor.username)).toBeVisible()
    for (const route of screens) await phone.open(route, route)
    await expect(phone.page('user/site').getByText(anchor.username)).toBeAttached()

    // The anchor logs in on another phone, which ends the session on this one.
    signIn(office, anchor)
    await phone.open('messages', 'user/push-log-win')
    office.faults.delay('user/fastLogin', 800)
    await phone.loginBySms(next)
    // The login succeeds even if the user goes back before the answer.
    await phone.back()

    await expect.poll(() => phone.windows()).toEqual(['root'])
    await expect(phone.frame('root', 'user').getByText(user.username)).toBeVisible()
    for (const frame of page.frames()) expect(await frame.content()).not.toContain(anchor.username)
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(anchor.username)
  })

  test('no message tells the next user of an order that failed because the session was over', async ({
    phone,
    office,
  }) => {
    const goods = openingGoods.Z.find(({ variants }) => !variants.length)!
    await phone.started()
    await phone.open('pay-mall', 'mall/pay-mall', { type: 'details', id: goods.id, num: 1 })
    const pay = phone.page('pay-mall').getByRole('button', { name: '支付订单' })
    await expect(pay).toBeEnabled()
    signIn(office, userByMobile(office, former)!)
    await pay.tap()
    await phone.loginBySms(next)
    await expect.poll(() => phone.windows()).toEqual(['root'])
    await expect(phone.toast().getByText('已提交')).toBeHidden()
  })

  test('pages that were opened from a page of the former user close with it', async ({ phone, office }) => {
    await phone.started()
    await phone.open('address', 'user/address')
    const addresses = phone.page('address')
    await expect(addresses.getByRole('button', { name: '编辑' }).first()).toBeVisible()

    signIn(office, userByMobile(office, former)!)
    await phone.open('messages', 'user/push-log-win')
    await expect.poll(() => phone.windows()).toEqual(['root', 'address', 'messages', 'login'])
    for (const left of [2, 1]) {
      await phone.rest()
      await phone.back()
      await expect.poll(() => phone.windows()).toHaveLength(left + 1)
    }
    await addresses.getByRole('button', { name: '编辑' }).first().tap()
    const form = phone.page('eidt-address')
    await form.getByRole('button', { name: '保存' }).tap()
    await phone.loginBySms(next)
    await expect.poll(() => phone.windows()).toEqual(['root'])
  })

  test('a guest sees the commissions for guests, and stays on the opened goods after a login', async ({ phone }) => {
    await phone.started()
    const earned = cards(phone.frame('root', 'home')).first().getByText('赚')
    const before = await earned.textContent()
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    await phone.frame('root', 'user').getByRole('button', { name: '设置' }).tap()
    await phone.page('usersite').getByText('退出登录').tap()
    await expect.poll(() => phone.windows()).toEqual(['root', 'login'])
    await phone.back()
    await phone.page('root').getByRole('button', { name: '首页' }).tap()
    await expect(earned).not.toHaveText(before!)

    await (await openGoods(phone)).getByRole('button', { name: '购买' }).tap()
    await phone.loginBySms(next)
    await expect.poll(() => phone.windows()).toEqual(['root', expect.stringContaining('goods-details')])
  })

  test('the robot stays online if its owner logs in again, and goes offline after a logout', async ({
    phone,
    office,
  }) => {
    const user = userByMobile(office, former)!
    await phone.started()
    await haveRobot(phone, former)
    signIn(office, user)
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    await expect.poll(() => phone.windows()).toContain('login')
    await phone.loginBySms(former)
    await expect.poll(() => phone.windows()).toEqual(['root'])
    expect(accountOf(office, user)!.state).toBe('online')

    await phone.frame('root', 'user').getByRole('button', { name: '设置' }).tap()
    await phone.page('usersite').getByText('退出登录').tap()
    await expect.poll(() => accountOf(office, user)!.state).toBe('offline')
  })

  test('a broadcast pauses while its anchor is logged out, and continues after the login', async ({
    phone,
    office,
    lend,
  }) => {
    const anchor = userByMobile(office, former)!
    goOnAir(office, { anchor: anchor.anchor!.id, title: '试播', img: '', tag: 5, goods: ['901011', '901031'] })
    await phone.started()
    await phone.open('videolive-mycenter', 'videolive/videolive-mycenter')
    await phone.page('videolive-mycenter').getByRole('button', { name: '继续直播' }).tap()
    const viewer = await lend(next)
    await viewer.started()
    await viewer.open('videolive-index', 'videolive/video-index-win', { type: 'live' })
    await viewer.frame('videolive-index', 'livecategory0').getByText(anchor.username).tap()
    const seat = viewer.frame('live-details-win', 'pelDolive-details-frameVux')
    await expect(seat.getByText('跟主播说点什么吧')).toBeVisible()

    signIn(office, anchor)
    await phone.frame('videolive-liveroom', 'videolive-liveroom-frame').getByRole('button', { name: '直播商品' }).tap()
    await phone.frame('videolive-liveroom', 'videolive-explaingoods').getByText('开始讲解').tap()
    await expect(seat.getByText('主播暂时离开了')).toBeVisible()

    await phone.loginBySms(former)
    await expect(seat.getByText('主播暂时离开了')).toBeHidden()
    expect(await phone.windows()).toEqual(['root', 'videolive-mycenter', 'videolive-liveroom'])
  })
})

test('the next user does not see the chat with the customer service', async ({ phone, page }) => {
  const words = '我是小苏，电话没人接'
  const message = page.getByLabel('消息')
  const openChat = async (mobile: string) => {
    await phone.loginAs(mobile)
    await phone.started()
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    await phone.frame('root', 'user').getByText('在线客服').tap()
    await expect(message).toBeVisible()
  }
  await openChat(former)
  await message.fill(words)
  await page.getByRole('button', { name: '发送' }).tap()
  await expect(page.getByText(words)).toBeVisible()

  await openChat(next)
  await expect(page.getByText(words)).toBeHidden()
  await openChat(former)
  await expect(page.getByText(words)).toBeVisible()
})

test('a guest can close the login, even if the page below asks the server again', async ({ phone, office }) => {
  await phone.started()
  const [route, endpoint] = ['mall/shopping-cart-win', 'o2o_mall_cart/index'] as const
  await phone.open(route, route)
  await expect.poll(() => phone.windows()).toEqual(['root', route, 'login'])
  await phone.rest()
  const asked = () => office.calls.filter((call) => call.endpoint === endpoint).length
  const before = asked()
  await phone.back()
  await expect.poll(asked).toBeGreaterThan(before)
  await phone.rest()
  expect(await phone.windows()).toEqual(['root', route])
})
