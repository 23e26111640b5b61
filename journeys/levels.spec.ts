import { openingGoods, ordersOf, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const account = '13800000004'

test.use({ account })

test('a new level that the user has paid for shows on other pages at once', async ({ phone, office, page }) => {
  const user = userByMobile(office, account)!
  user.push = ''
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  const centre = phone.frame('root', 'user')
  await expect(centre.getByText('普通会员').first()).toBeVisible()
  await centre.getByText('会员中心').first().tap()

  const level = phone.frame('member', 'member-frame0')
  const upgrade = level.getByRole('button', { name: '立即升级' })
  await upgrade.tap()
  await expect(phone.toast()).toHaveText('请选择购买权益')
  await level.getByRole('button', { name: 'VIP季卡' }).tap()

  const payWith = async (way: string, answer: string) => {
    await upgrade.tap()
    const chooser = phone.frame('member', 'layer-chose-pay')
    await chooser.getByText(way).tap()
    await chooser.getByRole('button', { name: '去付款' }).tap()
    await page.getByRole('button', { name: answer }).tap()
  }
  await payWith('微信', '取消支付')
  await expect(level.getByText('取消支付')).toBeVisible()
  expect(user.grade).toBe(0)
  await payWith('支付宝', '确认支付')
  await expect(level.getByText('支付成功')).toBeVisible()

  await expect.poll(() => phone.windows()).toEqual(['root'])
  await expect(centre.getByText('超级会员').first()).toBeVisible()
  expect(ordersOf(office, user)[0]).toMatchObject({ title: '付费升级 - 超级会员VIP季卡', means: 'alipay' })
})

test('a payment whose answer got lost is made only once, even if the user tries another provider next', async ({
  phone,
  office,
  page,
}) => {
  const user = userByMobile(office, account)!
  user.push = ''
  const before = ordersOf(office, user).length
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('会员中心').first().tap()
  const level = phone.frame('member', 'member-frame0')
  await level.getByRole('button', { name: 'VIP季卡' }).tap()
  const payWith = async (way: string) => {
    await level.getByRole('button', { name: '立即升级' }).tap()
    const chooser = phone.frame('member', 'layer-chose-pay')
    await chooser.getByText(way).tap()
    await chooser.getByRole('button', { name: '去付款' }).tap()
  }
  // The payment succeeds, but all answers about it get lost.
  await page.route(/partners\/payment/, async (route) => {
    if (route.request().method() === 'GET') return route.continue()
    await route.fetch()
    await route.abort()
  })
  await page.route(/isPaid/, (route) => route.abort())
  await payWith('支付宝')
  await page.getByRole('button', { name: '确认支付' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')

  await page.unrouteAll()
  await payWith('微信')
  await expect(level.getByText('支付成功')).toBeVisible()
  expect(ordersOf(office, user)).toHaveLength(before + 1)
})

test('a new level from a gift pack shows on other pages at once', async ({ phone, page }) => {
  const pack = openingGoods.Z.find(({ grants }) => grants === 1)!
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  const centre = phone.frame('root', 'user')
  await expect(centre.getByText('普通会员').first()).toBeVisible()
  await phone.open('pay-mall', 'mall/pay-mall', { type: 'details', id: pack.id, num: 1 })
  await phone.page('pay-mall').getByRole('button', { name: '支付订单' }).tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()
  // The page is up to date before the user returns to it.
  await expect(centre.getByText('超级会员').first()).toHaveText('超级会员')
})
