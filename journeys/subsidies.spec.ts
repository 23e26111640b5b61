import { ordersOf, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const day = 24 * 60 * 60_000

const account = '13800000004'

test.use({ account })

test('a gift lowers the price of goods at Taobao, and its record shows the order', async ({ phone, page }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('淘礼金').tap()
  const campaign = phone.page('tao-li')
  await campaign.getByRole('button', { name: '领取淘礼金' }).first().tap()
  await phone.frame('tao-li', 'confirm').getByText('确认', { exact: true }).tap()

  await expect(page.frameLocator('iframe[src*="subsidy=gift"]').getByText(/淘礼金已抵扣/)).toBeVisible()
  await page.getByRole('button', { name: '立即购买' }).last().tap()
  await expect(campaign.getByRole('button', { name: '已领取' })).toBeVisible()
  await expect(campaign.getByText('免费资格0次，普通资格2次')).toBeVisible()

  await campaign.getByRole('button', { name: '我的淘礼金' }).tap()
  await expect(phone.frame('tao-money', 'tao-money-frame0').getByText('订单已付款')).toBeVisible()
})

test('a user pays for free goods first, and gets the money back later', async ({ phone, page, office }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('0元购').tap()
  const campaign = phone.page('zero-buy')
  await campaign.getByRole('button', { name: '领取补贴' }).first().tap()
  await page.getByRole('button', { name: '立即购买' }).last().tap()
  await expect(campaign.getByText('免费资格0次')).toBeVisible()

  const [order] = ordersOf(office, userByMobile(office, account)!)
  expect(order.subsidy?.kind).toBe('refund')
  office.advance(70 * day)
  // The clock goes back, as the session would have expired after that time.
  office.advance(-70 * day)
  await campaign.getByRole('button', { name: '购买记录' }).tap()
  await phone.page('zero-record').getByRole('button', { name: '已返款' }).tap()
  await expect(phone.frame('zero-record', 'zero-record-frame1').getByText(order.number)).toBeVisible()
})
