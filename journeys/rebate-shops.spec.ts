import { expect, test } from './support/app'

/* Shops of other companies. Users get a rebate if they open them through the app. */

test.use({ account: '13800000004' })

test('a purchase in an outside shop is listed among the rebate orders', async ({ phone }) => {
  await phone.started()
  await phone.swipe({ x: 360, y: 320 }, { x: 30, y: 320 }, 400)
  await phone.frame('root', 'home').locator('.icon-cell', { hasText: '商城返利' }).tap()
  const directory = phone.page('rebate-index')
  await directory.getByText('百货超市').tap()
  await directory.getByText('一屋好物').tap()
  await phone.page('rebate-detail').getByText('立即下单拿返利').tap()

  const shop = phone.page('rebate-jump')
  const site = shop.locator('iframe').contentFrame()
  await site.getByText('天丝凉被').tap()
  await expect(site.getByRole('button', { name: '提交订单并付款' })).toBeVisible()

  // The back key closes only the drawer, not the shop below.
  await shop.getByText('最高返').tap()
  await expect(phone.frame('rebate-jump', 'rebate-detail-frame').getByText('床品布艺')).toBeVisible()
  await phone.back()
  await shop.getByText('最高返').waitFor()
  await site.getByRole('button', { name: '提交订单并付款' }).tap()
  await expect(site.getByText('付款成功')).toBeVisible()

  await shop.getByText('关闭').tap()
  await phone.back()
  await phone.back()
  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText('全部订单').tap()
  await phone.page('order-all').locator('section', { hasText: '商城返利订单' }).getByText('已付款').tap()
  const order = phone.frame('rebate-order', 'rebate-order-frame1').locator('article').first()
  await expect(order).toContainText('一屋好物')
  await order.getByText('查看订单详情').tap()
  await expect(order.getByText('天丝凉被')).toBeVisible()
})

test('the shop of a platform opens the page that the app has for the platform', async ({ phone }) => {
  await phone.open('rebate-index', 'rebate/rebate-index')
  const directory = phone.page('rebate-index')
  await directory.getByText('京东').tap()
  await expect.poll(() => phone.windows()).toEqual(['root', 'rebate-index', 'jd'])
  await phone.back()
  await directory.getByText('天猫').tap()
  await expect.poll(() => phone.windows()).toEqual(['root'])
})

test('a category that is chosen without a connection shows its shops once there is one', async ({ phone }) => {
  await phone.open('rebate-index', 'rebate/rebate-index')
  const directory = phone.page('rebate-index')
  await directory.getByText('京东').waitFor()
  await phone.settings({ connection: 'none' })
  await directory.getByText('百货超市').tap()
  await expect(directory.getByText('当前无网络')).toBeVisible()
  await phone.settings({ connection: 'wifi' })
  await expect(directory.getByText('一屋好物')).toBeVisible()
})
