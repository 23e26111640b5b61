import { binding, notify, userByMobile, type Office } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const account = '13800000004'

test.use({ account, settings: { carrier: '', login: 'agreed' } })

// Otherwise a popup that offers to bind a WeChat account would cover the messages.
test.beforeEach(({ office }) => void (binding(office).phone_wx = 0))

const badge = (phone: Phone) => phone.document.evaluate(() => window.phone.settings.badge)

const withdrawal = { kind: 4, type: 'withdraw', title: '提现到账', audio: 'four' } as const

const pay = (office: Office, mobile: string, yuan: number) =>
  notify(office, userByMobile(office, mobile)!, { ...withdrawal, content: `${yuan}元已转入您的支付宝账户` })

test('a new message plays its sound, and is counted until it has been read', async ({ phone, office, page }) => {
  await phone.started()
  await expect.poll(() => badge(phone)).toBeGreaterThan(0)
  const before = await badge(phone)
  await page.evaluate(() => (localStorage['app:taskNum'] = '1'))

  const sound = page.waitForRequest('**/res/four.mp3')
  pay(office, account, 12)
  await sound
  const bell = phone.page('root').getByRole('button', { name: '消息' })
  await expect(bell).toHaveText(String(before + 1))

  await page.getByText('12元已转入').tap()
  const list = phone.frame('new-push-details', 'push-details-two-frame')
  await expect(list.getByText('12元已转入')).toBeVisible()
  await expect(list.getByText('+5积分')).toBeVisible()
  await expect(bell).toHaveText(String(before))

  // The list is open below another window, and doesn't have the next message yet.
  await phone.open('help-center', 'user/help-center')
  await expect(phone.page('help-center').getByRole('heading')).toBeVisible()
  pay(office, account, 34)
  await page.getByText('34元已转入').tap()
  await expect(list.getByText('34元已转入')).toBeVisible()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root', 'help-center'])
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])

  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  const ownBell = phone.frame('root', 'user').getByRole('button', { name: '消息' })
  await expect(ownBell).toContainText(String(before))
  await ownBell.tap()
  const centre = phone.frame('pushlog', 'push-log-frame')
  const news = centre.getByRole('button').filter({ has: page.getByRole('img', { name: '有新消息' }) })
  await expect(news).not.toHaveCount(0)
  for (let left = await news.count(); left > 0; left--) {
    await news.first().tap()
    await expect(news).toHaveCount(left - 1)
    await phone.back()
  }
  await phone.back()
  await expect(ownBell).not.toContainText(/\d/)
  await phone.page('root').getByRole('button', { name: '首页' }).tap()
  await expect(bell).toHaveText('')
  expect(await badge(phone)).toBe(0)
})

test('a message appears in its open list, and stays unread while another window covers the list', async ({
  phone,
  office,
  page,
}) => {
  await phone.started()
  pay(office, account, 12)
  await page.getByText('12元已转入').tap()
  const list = phone.frame('new-push-details', 'push-details-two-frame')
  await expect(list.getByText('12元已转入')).toBeVisible()
  pay(office, account, 34)
  await expect(list.getByText('34元已转入')).toBeVisible()

  await phone.open('help-center', 'user/help-center')
  await expect(phone.page('help-center').getByRole('heading')).toBeVisible()
  const before = office.calls.length
  pay(office, account, 56)
  const called = () => office.calls.slice(before).map(({ endpoint }) => endpoint)
  await expect.poll(called).toContain('push_log/getPushDot')
  expect(called()).not.toContain('push_log/getPushLog')
  await phone.back()
  await expect(list.getByText('56元已转入')).toBeVisible()
})

test('a long notice is folded', async ({ phone, office, page }) => {
  await phone.started()
  const [title, content] = ['规则调整', '这是一条特别长的通知。'.repeat(30)]
  notify(office, userByMobile(office, account)!, { kind: 2, title, content })
  await page.getByText(title).tap()
  const notice = phone.frame('new-push-details', 'push-details-frame').locator('article').first()
  const height = async () => (await notice.boundingBox())!.height
  await expect(notice.getByText('展开全部')).toBeVisible()
  const folded = await height()
  await notice.getByText('展开全部').tap()
  await expect.poll(height).toBeGreaterThan(folded)
  await notice.getByText('收起全部').tap()
  await expect.poll(height).toBe(folded)
})

test('a message about an activity opens its tab, from which the activity can be opened', async ({
  phone,
  office,
  page,
}) => {
  await phone.started()
  const pushData = JSON.stringify({ type: 8, title: '百亿补贴', goodstype: 'pdd' })
  // Sends the message to all Android phones until this one gets it.
  await expect
    .poll(() => {
      office.phones.pushToAll('android', { title: '', content: '手机家电全网低价', extra: { pushData } })
      return page.getByText('手机家电全网低价').count()
    })
    .toBeGreaterThan(0)
  await page.getByText('手机家电全网低价').first().tap()
  const activities = phone.page('official-inform')
  await expect(activities.locator('.on')).toHaveText('拼多多')
  const list = phone.frame('official-inform', 'official-inform-frame2')
  await list
    .getByRole('button', { name: /水果周/ })
    .first()
    .tap()
  await expect.poll(() => phone.windows()).toHaveLength(3)
  await phone.back()
  await list.getByText('分享赚').first().tap()
  await expect.poll(() => phone.windows()).toEqual(['root', 'official-inform', 'url'])
})

test('a tap on a notice starts the app if it has ended, and opens the message', async ({ phone, office, page }) => {
  pay(office, account, 12)
  await expect(page.getByText('12元已转入')).toBeVisible()
  await phone.back()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual([])
  pay(office, account, 56)
  await page.getByText('56元已转入').tap()
  await expect(phone.frame('new-push-details', 'push-details-two-frame').getByText('56元已转入')).toBeVisible()
})

test('the next user on the phone gets no messages of the former one', async ({ phone, office, page }) => {
  const next = '13800000003'
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  const personalCentre = phone.frame('root', 'user')
  await personalCentre.getByRole('button', { name: '设置' }).tap()
  await phone.page('usersite').getByText('退出登录').tap()
  await expect.poll(() => phone.windows()).toEqual(['root', 'login'])
  await expect.poll(() => badge(phone)).toBe(0)
  pay(office, account, 12)

  await phone.loginBySms(next)
  await expect.poll(() => phone.windows()).toEqual(['root'])
  await expect(personalCentre.getByText('周可可')).toBeVisible()
  pay(office, account, 34)
  notify(office, userByMobile(office, next)!, { kind: 2, title: '您好', content: '周可可的通知' })
  const notice = page.getByText('周可可的通知')
  await expect(notice).toBeVisible()
  await expect(page.getByText('元已转入')).toHaveCount(0)
  const bell = personalCentre.getByRole('button', { name: '消息' })
  await expect(bell).toContainText(/\d/)
  await notice.tap()
  await expect(phone.frame('new-push-details', 'push-details-frame').getByText('周可可的通知')).toBeVisible()
  await phone.back()

  await bell.tap()
  const centre = phone.frame('pushlog', 'push-log-frame')
  await centre.getByText('用户消息').tap()
  const list = phone.frame('new-push-details', 'push-details-two-frame')
  await expect(list.getByText('欢迎加入小鹿返利')).toBeVisible()
  await expect(list.getByText('元已转入')).toHaveCount(0)
})
