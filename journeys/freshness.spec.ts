import { balance, book, userByMobile } from '../backoffice/index.ts'
import type { Route } from '../src/core/open'
import { expect, test } from './support/app'

const account = '13800000001'

test.use({ account })

test('pages that were opened without a connection load their data once there is one', async ({ phone }) => {
  await phone.started()
  await phone.settings({ connection: 'none' })
  const open = async (name: string, route: Route) => {
    await phone.open(name, route)
    return phone.page(name)
  }
  const alipay = await open('zfb', 'user/zfb-bind')
  const bindings = await open('impower', 'user/impower')
  const settings = await open('site', 'user/site')
  await expect(settings.getByRole('button', { name: '支付宝' })).not.toContainText('未绑定')
  await phone.settings({ connection: 'wifi' })
  await expect(settings.getByText('修改支付宝')).toBeVisible()
  await phone.back()
  await expect(bindings.getByRole('button', { name: '微信授权绑定' })).toContainText('已绑定')
  await phone.back()
  await expect(alipay.getByPlaceholder('请输入支付宝账号或手机号')).toHaveValue(account)
})

test('the wallet keeps its data while the server is busy, and loads its sum and its bills when the user returns', async ({
  phone,
  office,
}) => {
  const user = userByMobile(office, account)!
  const yuan = () => String(balance(office, user) / 100)
  const wallet = phone.page('my-wallet')
  const sum = wallet.locator('.sums strong')
  const comeBack = async () => {
    await phone.open('help-center', 'user/help-center')
    await expect(phone.page('help-center').getByRole('heading')).toBeVisible()
    await phone.back()
  }
  await phone.started()
  await phone.open('my-wallet', 'user/my-wallet-win')
  await expect(sum).toContainText(yuan())

  office.faults.refuse('user_money/index')
  const refused = phone.document.waitForResponse(/user_money\/index/)
  await comeBack()
  await refused
  await expect(sum).toContainText(yuan())

  office.faults.clear()
  book(office, user, { purse: 'money', amount: 4321, name: '订单返利' })
  await comeBack()
  await expect(sum).toContainText(yuan())
  await expect(wallet.getByText('43.21')).toBeVisible()
})

test('on another day the tabs keep their content until there is a connection', async ({ phone, office, page }) => {
  await page.clock.install()
  await page.reload()
  await phone.started()
  const sale = phone.frame('root', 'home').getByAltText('限时抢购')
  await expect(sale).toBeVisible()
  await phone.page('root').getByRole('button', { name: '发圈' }).tap()
  const posts = phone.frame('root', 'circle-new-frame0')
  const post = posts.locator('article').first()
  await expect(post).toContainText('种草')
  await expect(posts.locator('.skeleton')).toHaveCount(0)

  await phone.leave()
  await phone.settings({ connection: 'none' })
  await page.clock.setSystemTime(Date.now() + 24 * 3_600_000)
  await phone.comeBack()
  await expect(post).toContainText('种草')
  await phone.page('root').getByRole('button', { name: '首页' }).tap()
  await expect(sale).toBeVisible()

  const asked = () => office.calls.filter(({ fields }) => fields.specialtype === 'fastBuy').length
  const before = asked()
  await phone.settings({ connection: 'wifi' })
  await expect.poll(asked).toBeGreaterThan(before)
})

test('orders stay on the page while the server is busy, and a tab that failed can be loaded again', async ({
  phone,
  office,
  page,
}) => {
  const orders = phone.frame('order', 'order-frame0')
  const numbers = orders.getByText(/订单编号:\d/)
  const again = orders.getByRole('button', { name: '刷新一下' })
  const refuse = () => office.faults.refuse('order_record/index')
  await page.clock.install()
  await page.reload()
  await phone.started()
  await phone.open('order', 'user/order-win')
  await expect(numbers.first()).toBeVisible()

  refuse()
  const refused = phone.document.waitForResponse(/order_record\/index/)
  await phone.open('help-center', 'user/help-center')
  await expect(phone.page('help-center').getByRole('heading')).toBeVisible()
  await phone.back()
  await refused
  await expect(numbers.first()).toBeVisible()

  // From now on the time stands still. Otherwise the list might load again by itself before the tap on the button.
  await page.clock.pauseAt(Date.now() + 10_000)
  await orders.getByText('已结算', { exact: true }).first().tap()
  await expect(orders.getByText('服务器繁忙，请稍后再试')).toBeVisible()
  office.faults.clear()
  await again.tap()
  await expect(numbers.first()).toBeVisible()
  const { orderStatus } = office.calls.findLast(({ endpoint }) => endpoint === 'order_record/index')!.fields
  expect(orderStatus).not.toBe('all')
})

test('a tab beside the one on show loads its list again when the user turns to it', async ({ phone, office }) => {
  const asked = (from = 0) =>
    office.calls
      .slice(from)
      .filter(({ endpoint }) => endpoint === 'favorite/lists')
      .map(({ fields }) => fields.type)
  await phone.started()
  await phone.open('favorites', 'user/collect-edit-win')
  await expect.poll(asked).toContain('jd')
  await phone.open('help-center', 'user/help-center')
  await expect(phone.page('help-center').getByRole('heading')).toBeVisible()
  const left = office.calls.length
  await phone.back()
  await expect.poll(() => asked(left)).toContain('tb')
  const returned = office.calls.length
  await phone.page('favorites').getByText('京东').tap()
  await expect.poll(() => asked(returned)).toContain('jd')
})

test('a search without a connection runs once there is one', async ({ phone }) => {
  await phone.started()
  await phone.open('search', 'o2o-mall/search-entire-win', { type: '1', wd: '茶' })
  const results = phone.frame('search', 'search-entire-frame1')
  const field = results.getByRole('searchbox')
  await expect(results.locator('h3').filter({ hasText: '茶' }).first()).toBeVisible()
  await phone.settings({ connection: 'none' })
  await field.fill('裙')
  await field.press('Enter')
  await expect(results.getByText('当前无网络')).toBeVisible()
  await phone.settings({ connection: 'wifi' })
  await expect(results.locator('h3').filter({ hasText: '裙' }).first()).toBeVisible()
  await expect(field).toHaveValue('裙')
})

test('a report whose answers got lost loads again by itself', async ({ phone, office }) => {
  await phone.started()
  office.faults.lose('*')
  await phone.open('statement', 'user/earnings-statement')
  const statement = phone.page('statement')
  await expect(statement.getByText('计算中').first()).toBeVisible()
  office.faults.clear()
  await expect(statement.getByText('计算中')).toHaveCount(0)
})

test('goods whose answer got lost load again by themselves, without the rest of their page', async ({
  phone,
  office,
}) => {
  const callsOf = (name: string) => office.calls.filter(({ endpoint }) => endpoint === name).length
  await phone.started()
  office.faults.lose('goods_list/index')
  await phone.open('sign-in', 'marketing/sign-in')
  const page = phone.page('sign-in')
  await expect(page.getByText('网络不给力')).toBeVisible()
  const before = callsOf('goods_list/index')
  await expect.poll(() => callsOf('goods_list/index')).toBe(before + 1)
  office.faults.clear()
  await expect(page.locator('.goods-card').first()).toBeVisible()
  expect(callsOf('user_sign/index')).toBe(1)
})
