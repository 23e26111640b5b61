/*
 * Takes one user through the early morning challenge: signing up, paying from the balance, being
 * refused because it is too early, and clocking in. The journey can't wait for the next day, so it
 * changes the order and the opening hours in the back office between two visits to the page. The
 * locators `page` and `record` are looked up anew on each use, so they serve both visits.
 */
import { challenge, ordersOf, payPassword, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const account = '13800000002'

test.use({ account })

test('a user pays for the challenge, and clocks in on the next day', async ({ phone, office }) => {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  const open = () => phone.frame('root', 'user').getByText('早起打卡').tap()
  await open()
  const page = phone.page('dailyClock')
  await page.getByRole('button', { name: '立即报名' }).tap()
  await page.getByRole('button', { name: '支付订单' }).tap()
  await expect(phone.toast()).toHaveText('请选择购买份数')
  await page.getByPlaceholder('自定义购买份数').fill('150')
  // The field lowers 150 to 100, the most shares that can be bought at once.
  await expect(page.getByPlaceholder('自定义购买份数')).toHaveValue('100')
  await page.getByRole('button', { name: '5份', exact: true }).tap()
  // Choosing five shares replaces the typed number, and the price in this label shows it: five
  // shares cost ￥5.
  await page.getByText('余额支付(￥5)').tap()
  await page.getByRole('button', { name: '支付订单' }).tap()
  for (const digit of payPassword) await page.getByRole('button', { name: digit, exact: true }).tap()
  await expect(page.getByRole('button', { name: '您已报名' })).toBeVisible()

  await page.getByRole('button', { name: '我的战绩' }).tap()
  const record = phone.page('dailyClockRecord').locator('article').first()
  await expect(record).toContainText('开始倒计时')
  await record.getByRole('button', { name: '立即打卡' }).tap()
  await expect(phone.toast()).toHaveText('未到打卡时间')
  await phone.back()
  // Two steps back close the record and the challenge, so that `open` loads the page again with
  // the changed data.
  await phone.back()

  // Moves the order to the day before, and lets users clock in all day.
  const [order] = ordersOf(office, userByMobile(office, account)!)
  // The time is in seconds, so this takes off 86,400. The order must be changed before the page is
  // opened again.
  order.since.open! -= 24 * 60 * 60
  Object.assign(challenge(office), { opens: 0, closes: 24 })
  await open()
  await page.getByRole('button', { name: '立即打卡' }).tap()
  await expect(phone.toast()).toHaveText('打卡成功')
  // Once the user has clocked in, the page offers to sign up for the next round.
  await expect(page.getByRole('button', { name: '立即报名' })).toBeVisible()
  await page.getByRole('button', { name: '我的战绩' }).tap()
  await expect(record).toContainText('打卡成功')
})
