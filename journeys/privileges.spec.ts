import type { Page } from '@playwright/test'
import { signIn, userByMobile } from '../backoffice/index.ts'
import { cardOffer } from '../backoffice/rebate/cards.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const account = '13800000004'

test.use({ account })

/** Taps the button in a window that sells something, and pays with WeChat. `answer` is the button on the cashier sheet. */
async function payIn(phone: Phone, page: Page, window: string, button: string, answer = '确认支付') {
  await phone.page(window).getByRole('button', { name: button }).tap()
  const chooser = phone.frame(window, 'layer-chose-pay')
  await chooser.getByText('微信支付').tap()
  await chooser.getByRole('button', { name: '去付款' }).tap()
  if (answer) await page.getByRole('button', { name: answer }).tap()
}

test('a user buys a privilege card, and a coupon at a lower price with it', async ({ phone, office, page }) => {
  const user = userByMobile(office, account)!
  user.push = ''
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('特权卡', { exact: true }).tap()

  const home = phone.page('vipcard-index')
  await home.getByRole('button', { name: '晨风咖啡' }).tap()
  const gate = phone.frame('vipcard-index', 'vipcard-popup')
  await gate.getByRole('button', { name: '立即办卡' }).tap()

  await payIn(phone, page, 'vipcard-virtual', '提交申请', '取消支付')
  await expect(phone.toast()).toHaveText('取消支付')
  expect(user.hasCard).toBe(false)
  // The page shows the old price until the user tries to buy the card.
  cardOffer(office).price = 8_800
  await payIn(phone, page, 'vipcard-virtual', '提交申请', '')
  await expect(phone.toast()).toHaveText('商品价格已更新，请重新下单')
  await expect(phone.page('vipcard-virtual').getByText('88')).toBeVisible()
  await payIn(phone, page, 'vipcard-virtual', '提交申请')
  await expect.poll(() => phone.windows()).toEqual(['root', 'vipcard-index'])

  await home.getByText('我的特权卡').tap()
  await expect(phone.page('vipcard-mycard').getByText('特权卡(虚拟)')).toBeVisible()
  await phone.back()

  await home.getByRole('button', { name: '晨风咖啡' }).tap()
  const coupon = phone.page('vipcard-coupon-details')
  await coupon.getByRole('button', { name: '增加' }).tap()
  await expect(coupon.getByText('￥49.3')).toBeVisible()
  await payIn(phone, page, 'vipcard-coupon-details', '支付订单')
  await expect(coupon.getByText('支付成功')).toBeVisible()
  await phone.back()

  await home.getByText('特权订单').tap()
  await phone.page('vipcard-myorder').getByText('晨风咖啡中杯拿铁兑换券').tap()
  const order = phone.page('vipcard-order-detail')
  await order.getByText('点击查看').tap()
  await expect(order.getByText('兑换码:')).toHaveCount(2)
  await order.getByText('点击复制').last().tap()
  await expect(phone.toast()).toHaveText('复制成功')
  expect(await phone.clipboard()).toBe(await order.locator('.codes b').last().textContent())

  // After the owner has logged in on another phone, this one no longer shows the codes.
  signIn(office, user)
  await phone.open('vipcard-mycard', 'vipcard/vipcard-mycard')
  await expect.poll(async () => (await phone.windows()).at(-1)).toBe('login')
  await phone.back()
  await phone.back()
  await expect(order.getByText('点击查看')).toBeVisible()
  await expect(order.getByText('兑换码:')).toHaveCount(0)
})

test('a card that is sent by post gives the privileges after its code was entered', async ({ phone, office, page }) => {
  cardOffer(office).kind = 2
  userByMobile(office, account)!.push = ''
  await phone.started()
  await phone.open('vipcard-index', 'vipcard/vipcard-index')
  const recharges = phone.page('vipcard-index').getByRole('button', { name: '会员直充' })
  await recharges.tap()
  const gate = phone.frame('vipcard-index', 'vipcard-popup')
  await gate.getByRole('button', { name: '立即办卡' }).tap()
  await payIn(phone, page, 'vipcard-entity', '提交申请')
  await expect.poll(() => phone.windows()).toEqual(['root', 'vipcard-index'])
  await expect(page.locator('iframe[data-frame="vipcard-popup"]')).toHaveCount(0)

  await recharges.tap()
  await gate.getByRole('button', { name: '我已办卡' }).tap()
  await gate.getByPlaceholder('请填写特权卡卡密').fill(office.sms[0].code)
  await gate.getByRole('button', { name: '立即激活' }).tap()
  await expect(page.locator('iframe[data-frame="vipcard-popup"]')).toHaveCount(0)
  await recharges.tap()
  await expect(phone.frame('vipcard-list-1', 'vipcard-list-frame0').getByText('追剧视频')).toBeVisible()
})
