import { balance, userByMobile } from '../backoffice/index.ts'
import { dayAfter, dayAt } from '../backoffice/core/calendar.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const mobile = '13800000004'
test.use({ account: mobile })

async function openGame(phone: Phone, name: string) {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('任务中心').tap()
  const centre = phone.page('task-index')
  // Closes the popup for the daily sign-in.
  await centre.getByRole('button', { name: '关闭' }).tap()
  await centre.getByText(name, { exact: true }).tap()
}

test('a shared poster earns one more turn of the wheel', async ({ phone, page, office }) => {
  await openGame(phone, '大转盘')
  const wheel = phone.page('wheel-surf')
  const start = wheel.getByRole('button', { name: '点击抽奖' })
  await expect(start).toContainText('还剩3次')

  // The light runs until the late answer has come.
  office.faults.delay('wheel_surf/prizeadd', 2500)
  await start.tap()
  await start.tap()
  const prize = await wheel.locator('.won').textContent()
  await wheel.getByRole('button', { name: '确定' }).tap()
  await expect(wheel.locator('.lit')).toHaveText(prize!)
  await expect(start).toContainText('还剩2次')
  await wheel.getByText('查看更多').tap()
  await expect(phone.page('win-lucky-draw').locator('li')).toHaveText([new RegExp(prize!)])
  await phone.back()

  await wheel.getByRole('button', { name: '去邀请' }).first().tap()
  const posters = phone.page('sharebanner')
  await posters.getByRole('button', { name: '第3张海报' }).tap()
  const third = await posters.locator('.swiper-slide img').nth(2).getAttribute('src')
  await posters.getByRole('button', { name: '分享海报' }).tap()
  const panel = phone.frame('sharebanner', 'layer-share')
  await expect(panel.locator('.preview img')).toHaveAttribute('src', third!)
  await panel.getByText('微信好友').tap()
  await page.getByRole('button', { name: '发送' }).tap()
  await expect.poll(() => office.calls.some(({ fields }) => fields.type === 'invite')).toBe(true)
  await expect(page.locator('iframe[data-frame="layer-share"]')).toHaveCount(0)
  await phone.back()
  await expect(start).toContainText('还剩3次')
})

test('money from the money tree is added to the balance', async ({ phone, office }) => {
  const user = userByMobile(office, mobile)!
  const before = balance(office, user)
  await openGame(phone, '摇钱树')
  const tree = phone.page('money-tree')
  await expect(tree.getByText('还剩5次')).toBeVisible()

  // A try that doesn't reach the server isn't counted.
  await phone.settings({ connection: 'none' })
  await phone.shake()
  await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')
  await expect(phone.toast()).toHaveCount(0)
  await phone.settings({ connection: 'wifi' })

  await phone.shake()
  await phone.shake()
  await expect(tree.getByText('恭喜您获得现金红包')).toBeVisible()
  const won = balance(office, user) - before
  await expect(tree.locator('.won')).toHaveText(`${won / 100}元`)
  await tree.getByRole('button', { name: '确定' }).tap()
  await expect(tree.getByText(`已摇到${(won / 100).toFixed(2)}元现金`)).toBeVisible()
  await expect(tree.getByText('还剩4次')).toBeVisible()
})

test('a user opens a red packet once, and can look at its record again', async ({ phone, office }) => {
  // Other users empty the packets quickly. A moment after a new one has come, there is certainly something left.
  const morning = dayAfter(dayAt(office.seconds())).at(8.02)
  office.advance((morning - office.seconds()) * 1000)
  await openGame(phone, '抢红包')
  const chat = phone.page('rodRedPacket')
  await expect(chat.getByText('还可抢2次红包')).toBeVisible()
  const free = chat.locator('.bubble:not(.gone)').first()
  await free.tap()
  await phone.page('RedPacket').getByRole('button', { name: '開红包' }).tap()

  const record = phone.page('RedOpen')
  await expect(record.getByText('已存入钱包，可用于提现')).toBeVisible()
  await expect(record.locator('.mine')).toHaveCount(1)
  await expect.poll(() => phone.windows()).toEqual(['root', 'task-index', 'rodRedPacket', 'RedOpen'])
  await phone.back()
  await expect(chat.getByText('还可抢1次红包')).toBeVisible()

  await chat.locator('.taken').tap()
  await expect(record.locator('.mine')).toHaveCount(1)
  expect(office.calls.filter(({ endpoint }) => endpoint === 'rod_red_packet/inquire')).toHaveLength(2)
})
