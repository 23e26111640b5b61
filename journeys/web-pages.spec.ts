import type { Page } from '@playwright/test'
import { points, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

/* Outside web pages within the app, and the functions of the app that they may call. */

const mobile = '13800000001'

test.use({ account: mobile })

const shown = (phone: Phone, window: string) => phone.page(window).locator('iframe').contentFrame()

/** Opens a service by its icon, which is on the second page of icons on the home page. */
async function openFromHome(phone: Phone, text: string) {
  await phone.started()
  const icon = phone.frame('root', 'home').locator('.icon-cell', { hasText: text })
  await expect(icon).toBeAttached()
  // The finger rests at the end, so that the icons don't go on moving.
  await phone.swipe({ x: 360, y: 320 }, { x: 30, y: 320 }, 400)
  await icon.tap()
}

const openWeb = (phone: Phone, url: string, more = {}) =>
  phone.open('web', 'index/url', { url, title: '网页', urlType: 'tengxun', ...more })

test('a user orders fuel on the page of a partner, pays through the app, and goes back to the home page', async ({
  phone,
  page,
  office,
}) => {
  await openFromHome(phone, '优惠加油')
  const site = shown(phone, 'tuanyou')
  await site.getByText('顺路·文三路加油站').tap()
  await site.getByRole('button', { name: '下单' }).first().tap()
  await site.getByRole('button', { name: '立即支付' }).tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(site.getByText('已支付')).toBeVisible()
  expect(office.calls.findLast(({ endpoint }) => endpoint === 'outside_pay/getzhiInfo')).toBeDefined()

  await phone.back()
  await expect(site.getByRole('button', { name: '下单' }).first()).toBeVisible()
  await phone.page('tuanyou').getByRole('button', { name: '返回' }).tap()
  await expect(site.getByText('江南油品')).toBeVisible()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])
})

test('a reload adds no step to the way back, and a page that failed loads once there is a connection', async ({
  phone,
}) => {
  await phone.started()
  await openWeb(phone, '/partners/fuel')
  const site = shown(phone, 'web')
  for (let turn = 0; turn < 2; turn++) {
    await expect(site.getByText('江南油品')).toBeVisible()
    await phone.page('web').getByRole('button', { name: '刷新' }).tap()
  }
  await expect(site.getByText('江南油品')).toBeVisible()
  await phone.settings({ connection: 'none' })
  await phone.page('web').getByRole('button', { name: '刷新' }).tap()
  await expect(site.getByText('当前无网络')).toBeVisible()
  await phone.settings({ connection: 'wifi' })
  await site.getByText('顺路·文三路加油站').tap()
  await expect(site.getByRole('button', { name: '下单' }).first()).toBeVisible()
  await phone.back()
  await expect(site.getByText('江南油品')).toBeVisible()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])
})

test('goods on a coupon page open in the app, and the coupon page stays open below', async ({ phone }) => {
  await openFromHome(phone, '多多领券')
  const site = shown(phone, 'coupons-pdd')
  const goods = site.getByRole('link').nth(2)
  const id = /pdd\/(\d+)/.exec((await goods.getAttribute('href'))!)![1]
  await goods.tap()
  await expect(phone.page('goods-details*').getByText('购买省')).toBeVisible()
  expect(await phone.windows()).toContain(`goods-details${id}`)
  await phone.back()
  await expect(site.getByText('领券中心')).toBeVisible()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])
})

test('a user earns points by trying two apps of the task wall', async ({ phone, page, office }) => {
  const user = userByMobile(office, mobile)!
  const before = points(office, user)
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('试玩赚钱').tap()
  const site = shown(phone, 'task-wall')
  const claims = site.getByRole('button', { name: '领取' })
  for (const count of [1, 2]) {
    await site.getByRole('button', { name: '试玩' }).first().tap()
    await page.getByRole('button', { name: '安装' }).tap()
    await expect(claims).toHaveCount(count)
  }
  await claims.first().tap()
  await expect(site.getByRole('button', { name: '已完成' })).toBeVisible()
  expect(points(office, user)).toBe(before + 300)
})

/** A web page that calls a function of the app as soon as it has loaded. */
const asks = (call: string, fields = {}, whom = 'parent') =>
  `<title>页</title><h1>在</h1><script>${whom}.postMessage(${JSON.stringify({ call, fields })}, '*')</script>`

const serve = (page: Page, path: string, body: string) =>
  page.route(`**${path}*`, (route) => route.fulfill({ contentType: 'text/html; charset=utf-8', body }))

test('only trusted pages can call functions of the app, and not the frames within them', async ({
  phone,
  page,
  baseURL,
}) => {
  const { port } = new URL(baseURL!)
  const trusted = `http://partners.localhost:${port}`
  const stranger = `http://strangers.localhost:${port}`
  await serve(page, '/asks', asks('copy', { content: '来自网页' }))
  await serve(page, '/frames', `<h1>在</h1><iframe src="/inner"></iframe>`)
  await serve(page, '/inner', asks('copy', { content: '来自网页' }, 'parent.parent'))
  await phone.copyOutside('原来的')

  for (const address of [`${stranger}/asks`, `${trusted}/frames`]) {
    await openWeb(phone, address)
    await expect(shown(phone, 'web').getByText('在')).toBeVisible()
    // Long enough for the call to arrive if it weren't blocked.
    await page.waitForTimeout(300)
    expect(await phone.clipboard()).toBe('原来的')
  }
  await openWeb(phone, `${trusted}/asks`)
  await expect.poll(() => phone.clipboard()).toBe('来自网页')
})

test('a payment of a web page is made for the current user, even if the page names another one', async ({
  phone,
  page,
  office,
}) => {
  const other = { uid: 1, token: 'x', loginTime: 5, order: '17' }
  await serve(page, '/pays', asks('wxpay', other))
  await openWeb(phone, '/pays')
  await expect(phone.toast()).toHaveText('支付失败')
  const call = office.calls.findLast(({ endpoint }) => endpoint === 'outside_pay/getwxInfo')!
  expect(call.fields).toMatchObject({ uid: String(userByMobile(office, mobile)!.uid), order: '17' })
})

test('addresses other than http and https open nothing', async ({ phone, page }) => {
  for (const address of ['javascript:parent.isTaken=top.isTaken=1//', 'file:///etc/passwd', 'data:text/html,x']) {
    await openWeb(phone, address)
    await expect(phone.page('web').getByText('无法打开该网址')).toBeVisible()
    await expect(phone.page('web').locator('iframe')).toHaveCount(0)
  }
  expect(await page.evaluate(() => 'isTaken' in window)).toBe(false)
})
