import type { FrameLocator } from '@playwright/test'
import { book, move, openingGoods, ordersOf, place, userByMobile, type Office } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { chooseVariant, typePassword } from './support/buying'
import type { Phone } from './support/phone'

const buyer = '13800000002'
const merchant = '13800000006'

test.use({ account: buyer })

// Otherwise notices about payments would cover the tabs.
test.beforeEach(({ office }) => {
  for (const mobile of [buyer, merchant]) userByMobile(office, mobile)!.push = ''
})

const newest = (office: Office) => ordersOf(office, userByMobile(office, buyer)!)[0]

/** Opens the settlement for goods of the merchant's shop. */
async function settle(phone: Phone): Promise<FrameLocator> {
  const { id } = openingGoods.O.find(({ store, postage }) => store.id === '701' && postage.fee)!
  await phone.started()
  await phone.open(`goods-details${id}`, 'o2o/goods-details', { type: 'o2o', id })
  await phone.page('goods-details*').getByRole('button', { name: '购买省' }).tap()
  await (await chooseVariant(phone)).locator('footer button').last().tap()
  const settlement = phone.page('pay-o2o')
  await expect(settlement.getByText('小计')).toBeVisible()
  return settlement
}

const scan = (phone: Phone) => phone.page('root').getByRole('button', { name: '扫一扫' }).dispatchEvent('click')

/** Logs in as another user, who scans a code. */
async function scanAs(phone: Phone, mobile: string, code: string) {
  await phone.settings({ scan: 'success', code })
  await phone.loginAs(mobile)
  await phone.started()
  await scan(phone)
}

const codeIn = async (page: FrameLocator, name: string, field: string) =>
  new URL((await page.getByAltText(name).getAttribute('src'))!).searchParams.get(field)!

test('a merchant redeems the voucher of a paid order, and only once', async ({ phone, office, page }) => {
  const settlement = await settle(phone)
  await settlement.getByRole('checkbox', { name: '到店取货' }).tap()
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await page.getByRole('button', { name: '确认支付' }).tap()
  await phone.page('operate-status').getByRole('button', { name: '查看我的订单' }).tap()
  await phone.frame('order', 'order-o2o-frame1').getByRole('button', { name: '去使用' }).first().tap()
  const details = phone.page('o2o-order-details')
  await expect(details.getByText('待使用')).toBeVisible()
  const code = await codeIn(details, '核销二维码', 'url')

  await scanAs(phone, merchant, code)
  const counter = phone.page('cousume-order')
  await expect(counter.getByText('待核销')).toBeVisible()
  await counter.getByRole('button', { name: '确认核销' }).dblclick()
  await expect(phone.toast()).toHaveText('核销成功')
  expect(newest(office)).toMatchObject({ state: 'received', voucher: { used: 1 } })
  await expect.poll(() => phone.windows()).toEqual(['root'])
  await scan(phone)
  await expect(counter.getByRole('button', { name: '已核销' })).toBeDisabled()

  await phone.loginAs(buyer)
  await phone.started()
  await phone.open('mall-order', 'o2o-mall/order-win', { type: 'o2o' })
  const list = phone.frame('mall-order', 'order-o2o-frame1')
  await list.getByText(newest(office).title).first().tap()
  await expect(details.getByText('已使用')).toBeVisible()
  await phone.back()
  const eaten = list.locator('article', { hasText: '待评价' }).first()
  await expect(eaten.getByRole('button', { name: '去评价' })).toBeVisible()
  await eaten.getByRole('button', { name: '再来一单' }).tap()
  await expect(phone.page('o2o-goods-details').getByText(newest(office).title).first()).toBeVisible()
})

test('a buyer pays an order later, asks for a refund, and withdraws the request', async ({ phone, office, page }) => {
  const settlement = await settle(phone)
  await settlement.getByText('更多支付方式').tap()
  await settlement.getByRole('switch', { name: '余额抵扣' }).tap()
  await settlement.getByRole('button', { name: '支付订单' }).tap()
  await typePassword(settlement)
  await page.getByRole('button', { name: '让支付失败' }).tap()
  await phone.page('operate-status').getByRole('button', { name: '查看我的订单' }).tap()

  const list = phone.frame('order', 'order-o2o-frame1')
  await list.getByRole('button', { name: '待付款' }).tap()
  const order = newest(office)
  await list.getByText(order.title).first().tap()
  const details = phone.page('o2o-order-details')
  await details.getByRole('button', { name: '去付款' }).tap()
  const chooser = phone.frame('o2o-order-details', 'layer-chose-pay')
  await chooser.getByText('微信支付').tap()
  await chooser.getByRole('button', { name: '去付款' }).tap()
  await typePassword(details)
  await page.getByRole('button', { name: '确认支付' }).tap()
  await expect(phone.page('operate-status').getByText('微信支付')).toBeVisible()
  expect(order).toMatchObject({ state: 'paid', means: 'wechat' })
  await expect(page.locator('.window.gone')).toHaveCount(0)
  await phone.back()
  await expect(list.getByText(order.title)).toHaveCount(0)

  await list.getByRole('button', { name: '待使用' }).tap()
  await list.getByText(order.title).first().tap()
  await details.getByRole('button', { name: '退款' }).tap()
  const refund = phone.page('o2o-refund')
  await expect(refund.getByRole('button', { name: '提交' })).toBeDisabled()
  await refund.getByText('退款原因').tap()
  await refund.getByText('计划有变，没时间消费').tap()
  await refund.getByRole('button', { name: '提交' }).tap()
  await list.getByRole('button', { name: '退款/售后' }).tap()
  await list.getByRole('button', { name: '退款进度' }).first().tap()
  await expect(refund.getByText('申请退款中').first()).toBeVisible()
  await expect(refund.getByText('计划有变，没时间消费')).toBeVisible()

  // The voucher can't be used during a refund. It can again after the buyer has withdrawn the request.
  await phone.back()
  await list.getByText(order.title).first().tap()
  await expect(details.getByRole('button', { name: '退款中' })).toBeVisible()
  await expect(details.getByAltText('核销二维码')).toHaveCount(0)
  await details.getByRole('button', { name: '取消退款' }).tap()
  await expect(phone.toast()).toHaveText('取消成功')
  await list.getByRole('button', { name: '待使用' }).tap()
  await list.getByRole('button', { name: '去使用' }).first().tap()
  await expect(details.getByAltText('核销二维码')).toBeVisible()
})

test('a buyer pays an amount that the merchant has set, a part of it from the balance', async ({
  phone,
  office,
  page,
}) => {
  await phone.loginAs(merchant)
  await phone.started()
  await phone.open('merchant-commission', 'mall-user/merchant-commission')
  const rules = phone.page('merchant-commission')
  await rules.getByRole('button', { name: '余额抵扣百分比' }).tap()
  const editor = phone.frame('common-site', 'pelDocommon-siteVux')
  await editor.getByPlaceholder('请输入信息').fill('12.5')
  await editor.getByRole('button', { name: '保存' }).tap()
  await expect(rules.getByText('12.5%')).toBeVisible()

  await phone.open('merchant-money-code', 'mall-user/merchant-money-code')
  const counter = phone.page('merchant-money-code')
  await counter.getByRole('button', { name: '设置金额' }).tap()
  await phone.page('set_money').getByPlaceholder('请输入金额').fill('40.')
  await phone.page('set_money').getByRole('button', { name: '确定' }).tap()
  await expect(counter.getByRole('button', { name: '清除金额' })).toBeVisible()
  await expect.poll(() => codeIn(counter, '收款码', 'text')).toMatch(/,40$/)

  await scanAs(phone, buyer, await codeIn(counter, '收款码', 'text'))
  const payment = phone.page('merchant-set-money')
  await expect(payment.getByText('付款给 何记茶铺')).toBeVisible()
  await payment.getByRole('switch', { name: '余额抵扣' }).tap()
  await expect(payment.locator('.pay-bar b')).toHaveText('￥35.00')
  await payment.getByRole('button', { name: '去付款' }).tap()
  await typePassword(payment)
  await page.getByRole('button', { name: '确认支付' }).tap()
  const result = phone.page('operate-status')
  await expect(result.getByText('支付成功')).toBeVisible()
  expect(newest(office)).toMatchObject({ source: 'D', state: 'done', sum: { price: 4000, balance: 500 } })
  await result.getByRole('button', { name: '查看我的账单' }).tap()
  await expect(phone.page('user-bill').getByText('余额抵扣:￥5').first()).toBeVisible()
})

test('a payment whose answer got lost is made only once, even if the buyer scans the code again', async ({
  phone,
  office,
}) => {
  const [payer, payee] = [buyer, merchant].map((mobile) => userByMobile(office, mobile)!)
  payee.merchant!.counter = { balance: 1, integral: 1, balance_bai: 100, integral_bai: 0 }
  const before = ordersOf(office, payer).length
  const code = `MerchantMoneyCode${new URL(phone.document.url()).host},${payee.uid},501,何记茶铺,a.webp,1234.56`
  book(office, payer, { purse: 'money', amount: 200_000, name: '订单返利' })
  await scanAs(phone, buyer, code)
  const payment = phone.page('merchant-set-money')
  await expect(payment.locator('.pay-bar b')).toHaveText('￥1234.56')
  await payment.getByRole('switch', { name: '余额抵扣' }).tap()
  office.faults.lose('merchant_money_code/pay')
  await payment.getByRole('button', { name: '去付款' }).tap()
  await typePassword(payment)
  await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')

  await phone.back()
  await scan(phone)
  await payment.getByRole('button', { name: '去付款' }).tap()
  await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()
  expect(ordersOf(office, payer)).toHaveLength(before + 1)
})

test.describe('beside the device panel', () => {
  test.use({ viewport: { width: 1400, height: 900 } })

  test('a clerk redeems the voucher if the shop has no merchant account', async ({ phone, office, page }) => {
    const user = userByMobile(office, buyer)!
    const goods = openingGoods.O.find(({ store, variants }) => store.id !== '701' && !variants.length)!
    const receiver = { name: '苏晚晴', mobile: buyer, address: '浙江省杭州市' }
    place(office, user, [{ goods, attr: [], count: 1, pickUp: true }], { receiver })
    expect(move(office, newest(office), 'pay', 'buyer')).toBeUndefined()

    await phone.started()
    const clerk = page.getByRole('button', { name: '店员核销' })
    await clerk.click()
    await expect(page.getByText('屏幕上没有待使用的核销码')).toBeVisible()
    await phone.open('mall-order', 'o2o-mall/order-win', { type: 'o2o' })
    const list = phone.frame('mall-order', 'order-o2o-frame1')
    await list.getByRole('button', { name: '去使用' }).tap()
    const details = phone.page('o2o-order-details')
    await expect(details.getByText('待使用')).toBeVisible()
    await expect(page.locator('.window.covered')).toHaveCount(2)
    await clerk.click()
    await expect(page.getByText(`已核销：${goods.title}`)).toBeVisible()
    await expect(details.getByText('已使用')).toBeVisible()
    await phone.back()
    await expect(list.getByRole('button', { name: '去使用' })).toHaveCount(0)
  })
})

test('the buyer sees that the merchant has scanned the voucher', async ({ phone, office }) => {
  const goods = openingGoods.O.find(({ variants }) => !variants.length)!
  const receiver = { name: '许知远', mobile: buyer, address: '四川省成都市武侯区科华北路65号' }
  const [order] = place(office, userByMobile(office, buyer)!, [{ goods, attr: [], count: 1, pickUp: true }], {
    receiver,
  })
  if (typeof order === 'string') throw new Error(order)
  move(office, order, 'pay', 'buyer')
  await phone.started()
  await phone.open('o2o-order-details', 'o2o/order-details', { id: order.id, status: 2 })
  const details = phone.page('o2o-order-details')
  await expect(details.getByText('待使用')).toBeVisible()
  move(office, order, 'use', 'merchant')
  await expect(details.getByText('已使用')).toBeVisible()
})
