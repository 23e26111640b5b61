/*
 * Covers a small shop from both sides: the owner works in the app, while the office plays the
 * buyer, the courier and the passing of time. The first journey follows one sale from the raised
 * price to the money in the balance, and compares the same earning at each stage. The others
 * change goods, shop details and the search in promotion orders. Amounts are compared in cents,
 * and lists are read after they have loaded, as a number that is read too early would spoil the
 * comparison.
 */
import type { FrameLocator } from '@playwright/test'
import {
  billsOf,
  findOrder,
  move,
  openingGoods,
  place,
  resaleOf,
  ship,
  userByMobile,
  type Office,
} from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const owner = '13800000003'

test.use({ account: owner })

const ownerIn = (office: Office) => userByMobile(office, owner)!

/** Another user buys goods in the owner's shop. */
function buyInShop(office: Office, goodsId: string) {
  const goods = openingGoods.Z.find(({ id }) => id === goodsId)!
  // The resale ties the order to the owner, so that the difference in price is credited to this
  // shop.
  const resale = resaleOf(office, ownerIn(office).uid, goods)
  // Goods without variants are ordered with an empty list of attributes.
  const request = { goods, attr: goods.variants[0]?.attr ?? [], count: 1, resale }
  const receiver = { name: '许知远', mobile: '13800000004', address: '浙江省杭州市拱墅区莫干山路1418号' }
  const [order] = place(office, userByMobile(office, '13800000004')!, [request], { receiver })
  // A string in place of an order means that it was refused. Stopping here gives a clear message,
  // and tells the compiler that an order follows.
  if (typeof order === 'string') throw new Error('Nothing was ordered')
  // The move returns nothing when it succeeds, so any value here is a failed payment.
  expect(move(office, order, 'pay', 'buyer')).toBeUndefined()
  // Looks the order up again, so that the caller gets it as the office has it after the payment.
  return findOrder(office, order.id)!
}

async function openShop(phone: Phone) {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  const centre = phone.frame('root', 'user')
  await centre.getByText('常用工具').scrollIntoViewIfNeeded()
  // The tool is found by its picture. The address contains the Chinese file name in encoded form,
  // so the name is encoded in the same way.
  await centre.locator(`[src*="${encodeURIComponent('开一家小店')}"]`).tap()
  return phone.page('mystore-index')
}

/** What the shop has earned today, in cents. */
async function earnedToday(shop: FrameLocator): Promise<number> {
  const figures = shop.locator('dl').first()
  // Waits for a digit behind the label, as the figures appear later than the page.
  await expect(figures).toContainText(/今日营收\(元\)\d/)
  // Takes the number at the end of the text: 12.30 becomes 1230. Rounding is needed because 1.15 *
  // 100 gives 114.99999999999999.
  return Math.round(Number(/[\d.]+$/.exec((await figures.textContent())!.trim())![0]) * 100)
}

test('the owner of a small shop sells goods at a higher price, and earns the difference', async ({
  phone,
  page,
  office,
}) => {
  // The shop may have earned something already, so the sale is measured against this amount.
  const before = await earnedToday(await openShop(phone))
  await phone.back()
  await phone.page('root').getByRole('button', { name: '首页' }).tap()
  await phone.frame('root', 'home').getByText('自营商城').first().tap()
  await phone.frame('mall', 'mall').locator('.goods-card').nth(1).tap()
  const goods = phone.page('goods-details*')
  await goods.getByRole('button', { name: '上架' }).tap()
  const adding = phone.frame('goods-details*', 'add-mystore')
  await adding.getByRole('button', { name: '加至最高' }).tap()
  const earning = (await adding.locator('.earning > b').textContent())!
  await adding.getByRole('button', { name: '添加到我的小店' }).tap()
  await expect(phone.toast()).toHaveText('上架商品成功')
  await expect(page.locator('iframe[data-frame="add-mystore"]')).toHaveCount(0)
  await expect(goods.getByRole('button', { name: '下架' })).toBeVisible()
  // The share button must promise the same earning as the popup did when the price was chosen.
  await expect(goods.getByRole('button', { name: '分享赚' })).toContainText(earning)

  // The window of the goods is on top, and the rest of its name is their id. The buyer must order
  // these very goods for the earnings to match.
  const id = (await phone.windows()).at(-1)!.replace('goods-details', '')
  const order = buyInShop(office, id)
  await phone.back()
  // Waits until the window has closed. A second step back during the change could be lost or act
  // on the wrong window.
  await expect.poll(() => phone.windows()).toEqual(['root', 'mall'])
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])
  const shop = await openShop(phone)
  // Drops the currency sign before the conversion, so ￥3.20 becomes 320.
  const cents = Math.round(Number(earning.slice(1)) * 100)
  // The figure may follow the purchase with a delay, so it is read anew until it has risen by this
  // sale.
  await expect.poll(() => earnedToday(shop)).toBe(before + cents)
  await shop.getByText('小铺订单').tap()
  const card = phone.frame('shop-order', 'shop-order-frame1').locator('article').first()
  await expect(card).toContainText(order.number)
  await expect(card).toContainText(`预估收入${earning}`)

  // The earnings are added to the balance when the goods can't be returned any more.
  ship(office, order, { courier: '中通快递', number: 'ZT1' })
  // The order has to be paid, shipped and received in this sequence before the time for returning
  // the goods can run out.
  move(office, order, 'receive', 'buyer')
  // Moves the office's clock on by 30 days, given in milliseconds: 2,592,000,000.
  office.advance(30 * 24 * 60 * 60_000)
  await phone.frame('shop-order', 'shop-order-frame1').getByRole('button', { name: '已结算' }).tap()
  await expect(card).toContainText(order.number)
  const bills = billsOf(office, ownerIn(office), 'money').filter(({ about }) => about.order === order.id)
  // Adds up the bills of this order, so it doesn't matter whether the earning was booked in one
  // amount or in several. Without a bill the sum is 0 and the check fails.
  expect(bills.reduce((sum, { amount }) => sum + amount, 0)).toBe(cents)
})

test('the owner changes the price of goods, takes them off sale, and deletes them', async ({ phone, office }) => {
  const shop = await openShop(phone)
  await shop.getByText('商品管理').tap()
  const list = phone.frame('goodsmanage', 'mystore-goods-manage-frame-mall')
  const card = list.locator('article').first()
  await expect(card).toContainText(/赚:￥\d/)
  const title = await card.locator('h3').textContent()
  await card.getByRole('button', { name: '编辑商品' }).tap()
  const editor = phone.page('goodsSetting')
  // 45 is above the limit of 30 percent, so the editor has to object before anything is saved.
  await editor.getByLabel('加价(%)').fill('45')
  await expect(phone.toast()).toHaveText('百分比最高30%')
  // Read after the message about the limit, so this is the price that the list must show in the
  // end.
  const price = (await editor.locator('.price').textContent())!
  // Makes the office refuse the first saving. The editor must show the office's own message and
  // stay open, as the second saving uses the same form.
  office.faults.refuse('my_shop/shopEditGoods', { code: 0, msg: '加价比例不符合要求', data: '' })
  await editor.getByRole('button', { name: '保存' }).tap()
  await expect(phone.toast()).toHaveText('加价比例不符合要求')
  office.faults.clear()
  await editor.getByRole('button', { name: '保存' }).tap()
  await expect(card).toContainText(price)
  // The list is up to date before the editor has closed.
  await expect.poll(() => phone.windows()).not.toContain('goodsSetting')

  // Taking goods off sale and deleting them both ask for a confirmation in the same popup.
  const agree = () => phone.frame('goodsmanage', 'confirm').getByRole('button', { name: '确定' }).tap()
  await card.getByRole('button', { name: '下架商品' }).tap()
  await agree()
  await expect(card.getByRole('button', { name: '重新上架' })).toBeVisible()
  // Goods that are off sale stay in this list with another button. They don't disappear until they
  // are deleted.
  await expect(card).toContainText(title!)
  await list.getByText('已下架(1)').tap()
  await expect(card).toContainText(title!)
  await card.getByRole('button', { name: '删除商品' }).tap()
  await agree()
  await expect(list.getByText('暂无商品')).toBeVisible()
})

test('the owner changes the name and the notice of the shop, and shares its poster', async ({ phone, page }) => {
  const shop = await openShop(phone)
  await shop.getByText('的小店').tap()
  const settings = phone.page('StoreSetting')
  // An empty name must be refused, and the form stays open for the correction.
  await settings.getByLabel('小铺名称').fill('')
  await settings.getByRole('button', { name: '保存' }).tap()
  await expect(phone.toast()).toHaveText('小铺名称不能为空')
  await settings.getByLabel('小铺名称').fill('佳宜的衣橱')
  await settings.getByRole('textbox').last().fill('每周三上新')
  await settings.getByRole('button', { name: '保存' }).tap()
  await expect(shop.getByText('佳宜的衣橱')).toBeVisible()
  await expect(shop.getByText('每周三上新')).toBeVisible()

  await shop.getByText('分享小店').tap()
  // The wait begins before the tap that asks for the poster, as a quick answer could otherwise be
  // missed.
  const poster = page.waitForResponse(/small-shop\/poster/)
  await phone.frame('mystore-index', 'mystore-share').getByText('微信朋友圈').tap()
  expect((await poster).status()).toBe(200)
  await page.getByRole('button', { name: '发送' }).tap()
  await expect(phone.toast()).toHaveText('分享成功')
})

test('a search in promotion orders also applies to tabs that are opened later', async ({ phone }) => {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('商城推广').tap()
  const orders = phone.frame('mall-generalize-order', 'generalize-order-frame0').locator('article')
  // Waits for at least two orders, so that the search has something to leave out.
  await expect(orders.nth(1)).toContainText('订单号')
  // Takes the first run of six or more digits as the order number, which skips shorter numbers
  // such as prices.
  const number = /\d{6,}/.exec((await orders.first().textContent())!)![0]
  const window = phone.page('mall-generalize-order')
  await window.getByRole('searchbox').fill(number)
  await window.getByRole('button', { name: '搜索' }).tap()
  await expect(orders).toHaveCount(1)
  await expect(orders).toContainText(number)

  const state = (await orders.locator('em').first().textContent())!
  // Opens the tab that the found order does not belong to. For a paid order this is the settled
  // tab with frame 2, otherwise the paid tab with frame 1. The search for its number must
  // therefore find nothing there.
  await window.getByText(state === '已付款' ? '已结算' : '已付款', { exact: true }).tap()
  const others = phone.frame('mall-generalize-order', `generalize-order-frame${state === '已付款' ? 2 : 1}`)
  await expect(others.getByText('暂无')).toBeVisible()
})
