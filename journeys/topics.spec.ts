import { expect, test } from './support/app'
import type { Phone } from './support/phone'

test.use({ account: '13800000004' })

/** Opens the last sale of the day ten seconds before the hour, on the next day. */
async function openLastSale(phone: Phone, hour: number) {
  const time = new Date()
  time.setDate(time.getDate() + 1)
  time.setHours(hour, 0, -10, 0)
  phone.office.advance(time.getTime() - Date.now())
  await phone.document.clock.install({ time })
  await phone.restart()

  await phone.started()
  await phone.frame('root', 'home').getByRole('button', { name: '20:00' }).tap()
  return phone.frame('seckill', 'seckill-frame4')
}

test('goods of the flash sale can be bought as soon as it begins', async ({ page, phone }) => {
  const sale = await openLastSale(phone, 20)
  await expect(sale.getByRole('timer')).toHaveText(/^00:00:0\d$/)
  await sale.locator('article').first().tap()
  await expect(page.getByText('活动暂未开始')).toBeVisible()

  await expect(sale.getByRole('button', { name: '马上抢' }).first()).toBeVisible({ timeout: 15_000 })
  await expect(phone.page('seckill').getByRole('button', { name: '16:00' })).toContainText('已开抢')
  await sale.getByRole('button', { name: '马上抢' }).first().tap()
  await expect(phone.page('goods-details*').getByRole('button', { name: '收藏' })).toBeVisible()
})

test('the flash sale shows the goods of the new day after midnight', async ({ phone }) => {
  const sale = await openLastSale(phone, 24)
  await expect(sale.getByRole('button', { name: '马上抢' }).first()).toBeVisible()
  await expect(sale.getByRole('button', { name: '即将开始' }).first()).toBeVisible({ timeout: 15_000 })
  await expect(phone.page('seckill').getByRole('button', { name: '00:00' })).toContainText('热抢中')
})

test('a user takes a coupon for a service on the page of that service', async ({ phone }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('生活券', { exact: true }).dispatchEvent('click')
  await phone.page('coupons').getByRole('button', { name: '出行' }).tap()
  const coupons = phone.frame('coupons', 'pelDocoupons-frameVux1')
  await coupons.getByRole('button', { name: '代驾' }).tap()
  await expect(coupons.locator('li')).toHaveCount(2)
  await coupons.locator('li').filter({ hasText: '满150减30' }).getByRole('button').tap()

  const service = phone.page('index-url').frameLocator('iframe')
  const packet = service.locator('section').filter({ hasText: '长途代驾' })
  await packet.getByRole('button', { name: '领取' }).tap()
  await expect(packet.getByRole('button', { name: '已领取' })).toBeDisabled()
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root', 'coupons'])
})

test('rankings show the first place in the middle, and open from PDD and Taobao', async ({ phone }) => {
  await phone.started()
  const home = phone.frame('root', 'home')
  await home.getByText('拼多多', { exact: true }).tap()
  await phone.frame('pdd', 'home').getByText('热销榜', { exact: true }).tap()
  await phone.page('hotsale-new').getByRole('button', { name: '实时收益榜' }).tap()
  const places = phone.frame('hotsale-new', 'hotsale-new-frame1').locator('li')
  await expect(places).toHaveText([/^TOP01/, /^TOP02/, /^TOP03/])
  const [first, second] = [await places.nth(0).boundingBox(), await places.nth(1).boundingBox()]
  expect(first!.x).toBeGreaterThan(second!.x)
  expect(first!.y).toBeLessThan(second!.y)
  await phone.back()
  await phone.back()

  await home.getByText('淘宝', { exact: true }).tap()
  await phone.page('taobao').getByText('看榜单').tap()
  await phone.page('hotsale-new').getByRole('button', { name: '鞋靴' }).tap()
  await phone.frame('hotsale-new', 'hotsale-new-frame4').locator('article').first().tap()
  await expect(phone.page('goods-details*').getByRole('button', { name: '收藏' })).toBeVisible()
})
