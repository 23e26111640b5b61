import { points, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const mobile = '13800000004'

test.use({ account: mobile, settings: { advert: 'watched' } })

test('the task centre signs the user in, a video doubles the points, and reading a message earns more', async ({
  phone,
  office,
}) => {
  const has = () => points(office, userByMobile(office, mobile)!)
  const before = has()
  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText('任务中心').tap()

  const centre = phone.page('task-index')
  await centre.getByText('翻倍领取x2').tap()
  await expect(centre.getByText('翻倍成功')).toBeVisible()
  await centre.getByRole('button', { name: '关闭' }).tap()
  await expect(centre.getByText(`已累计领取${before + 20}积分`)).toBeVisible()
  await centre.getByRole('button', { name: '第二天' }).tap()
  await expect(phone.toast().getByText('今日已签到')).toBeVisible()

  await centre.getByText('查看更多').tap()
  const row = centre.locator('li').filter({ hasText: '查看消息' })
  await expect(row).toContainText('（0/3）')
  await row.getByText('去领取').tap()
  await phone.frame('push-log', 'push-log-frame').getByText('系统通知').tap()
  await expect.poll(has).toBe(before + 25)
  while ((await phone.windows()).at(-1) !== 'task-index') await phone.back()
  await expect(row).toContainText('（1/3）')
  await expect(centre.getByText(`已累计领取${before + 25}积分`)).toBeVisible()
})

test('the time for the task of looking at goods also runs on their details page', async ({ phone, office }) => {
  const has = () => points(office, userByMobile(office, mobile)!)
  await phone.started()
  await phone.open('task-index', 'marketing/task-index')
  const centre = phone.page('task-index')
  await centre.getByRole('button', { name: '关闭' }).tap()
  const before = has()
  await expect(centre.getByText(`已累计领取${before}积分`)).toBeVisible()

  const row = centre.locator('li').filter({ hasText: '浏览商品' })
  await row.getByText('去领取').tap()
  const goods = phone.page('task-goods')
  await expect(goods.getByText('30s')).toBeVisible()
  // Opens the page with a shorter time.
  await phone.open('task-goods', 'marketing/task-goods', { time: 4 })
  await expect(goods.getByText('浏览商品')).toBeVisible()
  await goods.locator('.goods-card').first().tap()
  await expect(phone.toast().getByText('积分奖励已到帐')).toBeVisible()
  expect(has()).toBe(before + 10)

  await phone.back()
  await expect(goods.getByText('浏览完成，积分奖励已到帐')).toBeVisible()
  await phone.back()
  await expect(row).toContainText('（1/3）')
  await expect(centre.getByText(`已累计领取${before + 10}积分`)).toBeVisible()
})

test.describe('at lunchtime', () => {
  test('a video earns the subsidy for the meal, which the record of the day shows', async ({ phone, office, page }) => {
    await phone.started()
    const lunch = new Date(office.now()).setHours(24 + 12, 30, 0, 0)
    office.advance(lunch - office.now())
    await page.clock.install({ time: lunch })
    await page.reload()
    await phone.started()
    await phone.open('task-index', 'marketing/task-index')
    const centre = phone.page('task-index')
    await centre.getByRole('button', { name: '关闭' }).tap()
    await centre.locator('li').filter({ hasText: '吃饭赚钱' }).getByText('去领取').tap()

    const meal = phone.page('have-time-money')
    await meal.getByText('领取补贴15积分').tap()
    await expect(meal.getByText('午餐奖励')).toBeVisible()
    await expect(meal.getByText('已领取补贴15积分')).toBeVisible()
    await meal.getByRole('button', { name: '收益记录' }).tap()
    const record = phone.frame('have-time-money', 'time-money-record')
    await expect(record.locator('li')).toContainText(['已过期', '已领取', '待领取', '待领取'])
    await phone.back()

    await meal.getByText('点一份餐').tap()
    await expect(phone.page('custom').getByText('外卖返现')).toBeVisible()
  })
})

test('the points show even if they have loaded before the design of the page', async ({ phone, office }) => {
  await phone.started()
  office.faults.refuse('app_setting/getCustomPageModel')
  await phone.open('task-index', 'marketing/task-index')
  const centre = phone.page('task-index')
  await expect(centre.getByRole('button', { name: '刷新一下' })).toBeVisible()
  await expect.poll(() => office.calls.some(({ endpoint }) => endpoint === 'score_goods/index')).toBe(true)
  office.faults.clear()
  await expect(centre.getByText(/已累计领取\d+积分/)).toBeVisible()
})
