import { banAnchor, complaints, liveOnAir, ordersOf, userByMobile, type Office } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { chooseVariant } from './support/buying'
import type { Phone } from './support/phone'

const viewer = '13800000004'

test.use({ account: viewer })

const anchor = '8001'

const broadcast = 6 * 60 * 60

/** Starts the anchor's next broadcast, with goods that all users can buy. */
function beginShow(office: Office) {
  const { since } = liveOnAir(office, anchor)!
  office.advance((since + broadcast + 60 - office.seconds()) * 1000)
  return Object.assign(liveOnAir(office, anchor)!, { goods: ['901011', '901012'], explained: '901011' })
}

/** Opens a live room from the page with Taobao's goods. */
async function enterRoom(phone: Phone) {
  await phone.started()
  await phone.frame('root', 'home').getByText('淘宝', { exact: true }).tap()
  await phone.page('taobao').getByText('深夜零食铺').tap()
  return phone.frame('live-details-win', 'pelDolive-details-frameVux')
}

test('a viewer follows the anchor, writes a message and buys goods, and the order is credited to the broadcast', async ({
  phone,
  office,
  page,
}) => {
  const live = beginShow(office)
  const { likes } = live
  const room = await enterRoom(phone)
  await room.getByRole('button', { name: '关注' }).tap()
  await expect(room.getByRole('button', { name: '已关注' })).toBeVisible()

  for (let taps = 0; taps < 3; taps++) await room.getByRole('button', { name: '点赞' }).tap()

  await room.getByRole('button', { name: '跟主播说点什么吧?' }).tap()
  await room.getByPlaceholder('跟主播说点什么吧?').fill('多少钱一包？')
  await room.getByRole('button', { name: '发送' }).tap()
  await expect(room.locator('li')).toContainText('许知远多少钱一包？')

  await room.getByRole('button', { name: '讲解中' }).tap()
  await phone.page('goods-details*').getByRole('button', { name: '购买省' }).tap()
  const picker = await chooseVariant(phone)
  await picker.locator('footer button').last().tap()
  await phone.page('pay-mall').getByRole('button', { name: '支付订单' }).tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()
  const [order] = ordersOf(office, userByMobile(office, viewer)!)
  expect(order).toMatchObject({ state: 'paid', goodsId: live.explained, live: { anchor, record: String(live.id) } })

  // The bubble on the goods page opens the live room again, with its chat.
  while (!(await phone.windows()).at(-1)!.startsWith('goods-details')) await phone.back()
  await phone.page('goods-details*').getByText('直播讲解').tap()
  await expect
    .poll(() => phone.windows())
    .toEqual(['root', 'taobao', expect.stringContaining('goods'), 'live-details-win'])
  await expect.poll(() => live.likes).toBe(likes + 3)
  await expect(room.getByText('跟主播说点什么吧?')).toBeVisible()
  office.groups.say({ group: `live-${anchor}`, text: JSON.stringify({ type: 7, text: '谢谢支持', name: '温妮' }) })
  await expect(room.getByText('谢谢支持')).toBeVisible()
  // The notice about the purchase may cover the button that closes the room.
  await phone.back()
  await expect.poll(() => office.groups.usersIn(`live-${anchor}`)).toEqual([])
})

test('a viewer joins the chat even if the first calls got lost', async ({ phone, office }) => {
  const isHere = () => office.calls.filter(({ endpoint }) => endpoint === 'anchor_user/anchorEdit').length
  office.faults.lose('anchor_user/anchorEdit')
  const room = await enterRoom(phone)
  await expect.poll(isHere).toBeGreaterThan(0)
  office.faults.clear()
  await expect.poll(() => office.groups.usersIn(`live-${anchor}`)).toHaveLength(1)
  office.groups.say({ group: `live-${anchor}`, text: JSON.stringify({ type: 7, text: '欢迎', name: '温妮' }) })
  await expect(room.getByText('欢迎')).toBeVisible()
})

test('a viewer reports an anchor, and the operator closes the live room', async ({ phone, office }) => {
  const room = await enterRoom(phone)
  await room.getByRole('button', { name: '更多' }).tap()
  await room.getByRole('button', { name: '举报' }).tap()
  const report = phone.page('report-live')
  await report.getByRole('textbox').fill('放的是别人去年的直播录像')
  await phone.rest()
  await report.getByRole('button', { name: '未授权盗播' }).tap()
  await report.getByRole('button', { name: '提交' }).tap()
  await expect.poll(() => phone.windows()).not.toContain('report-live')
  expect(complaints(office).all).toMatchObject([{ anchor, about: [1, 4] }])

  banAnchor(office, anchor)
  await expect(room.getByText('当前直播间已被封禁')).toBeVisible()
  await room.getByRole('button', { name: '返回直播列表' }).tap()
  await expect.poll(() => phone.windows()).not.toContain('live-details-win')
})
