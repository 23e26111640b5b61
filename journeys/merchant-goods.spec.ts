/*
 * Edits goods and shop details on the phone, and checks the result both on the pages and in the
 * office. Each journey enters through `openTool`, which walks from the root page to one tool of
 * the merchant centre. The goods form and the shop form use the same window name, so a locator for
 * it means whichever is open. Edited goods return to the mall only after a review, for which the
 * test moves the office's clock.
 */
import { findMallGoods, openingGoods } from '../backoffice/index.ts'
import { findStore } from '../backoffice/wares/shelves.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

test.use({ account: '13800000006' })

/**
 * Starts from the root page, so call it before other windows cover that page.
 */
async function openTool(phone: Phone, name: string) {
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('商家中心').tap()
  await phone.page('merchant-home').getByRole('button', { name }).tap()
}

test('a merchant edits goods, continues an unfinished form, and sells the goods after their review', async ({
  phone,
  page,
  office,
}) => {
  const { id, title } = openingGoods.Z.find(({ store }) => store.id === '601')!
  await openTool(phone, '商品管理')
  const list = phone.frame('merchants-goods', 'merchants-goods-frame1')
  // Finds a card by its current text, so after the change of title the card must be looked up by
  // the new one.
  const card = (text: string) => list.locator('article').filter({ hasText: text })
  await card(title).getByRole('button', { name: '编辑商品' }).tap()

  const form = phone.page('merchant-address-edit')
  await form.getByPlaceholder('请填写商品标题').fill('雨前龙井')
  await form.getByLabel('佣金比率(%)').fill('10')
  // The form derives the discount price from both fields: 100 plus a commission of 10% gives
  // 110.00.
  await form.getByLabel('供货价(元)').fill('100')
  await expect(form.getByLabel('折扣价格(元)')).toHaveValue('110.00')
  // The balance share is capped at half the discount price, so 80 drops to 55.00.
  await form.getByLabel('余额可抵扣').fill('80')
  await expect(form.getByLabel('余额可抵扣')).toHaveValue('55.00')
  await phone.back()
  // While the form slides out, it would get the tap.
  await expect(page.locator('.window.gone')).toHaveCount(0)

  await card(title).getByRole('button', { name: '编辑商品' }).tap()
  await expect(form.getByText('已恢复上次未提交的内容')).toBeVisible()
  // The price may differ a little from the derived 110.00: 111.01 is too far off, while 110.5
  // further down is accepted.
  await form.getByLabel('折扣价格(元)').fill('111.01')
  await form.getByRole('button', { name: '提交' }).tap()
  await expect(phone.toast()).toHaveText('折扣价格修改有误')
  await form.getByLabel('折扣价格(元)').fill('110.5')
  await form.getByRole('button', { name: '提交' }).tap()

  // Saving the form does not start the review, which takes this separate step.
  await card('雨前龙井').getByRole('button', { name: '提交审核' }).tap()
  await expect(card('雨前龙井')).toContainText('审核中')
  // Goods under review can't be found in the mall until the clock has moved on.
  expect(findMallGoods(office, 'Z', id)).toBeUndefined()
  office.advance(3 * 60_000)
  // The office stores cents, so 110.5 yuan becomes 11,050.
  expect(findMallGoods(office, 'Z', id)).toMatchObject({ title: '雨前龙井', price: 11_050 })
})

test('a merchant changes the logo and the name of the shop, which then show on other pages', async ({
  phone,
  page,
  office,
}) => {
  await openTool(phone, '自营店铺')
  const shop = phone.page('merchant-address-edit')
  await shop.getByRole('button', { name: '店铺LOGO' }).tap()
  await page.getByText('从相册中选择').tap()
  // Hands the picture straight to the file input, as no system dialog can be used here.
  await page.locator('input[type=file]').setInputFiles('assets/image/icon/app.png')
  await expect(phone.toast()).toHaveText('保存成功')
  expect(findStore(office, '601')!.logo.upload).toBeTruthy()

  await shop.getByRole('button', { name: '店铺名称' }).tap()
  const name = phone.frame('common-site', 'pelDocommon-siteVux')
  await name.getByRole('textbox').fill('何家老茶铺')
  await name.getByRole('button', { name: '保存' }).tap()
  await expect(shop.getByRole('button', { name: '店铺名称' })).toContainText('何家老茶铺')
  // The name window has to be gone first, or going back could act on it and not on the shop form.
  await expect.poll(() => phone.windows()).not.toContain('common-site')
  await phone.back()
  const dashboard = phone.page('merchant-home')
  await expect(dashboard.getByRole('heading', { name: '何家老茶铺' })).toBeVisible()

  // The goods must still be listed after their shop has got a new name.
  await dashboard.getByRole('button', { name: '商品管理' }).tap()
  await expect(phone.frame('merchants-goods', 'merchants-goods-frame1').locator('article').first()).toBeVisible()
})

test('a swipe over the categories at their start neither leaves the goods nor turns to the other store', async ({
  phone,
}) => {
  await openTool(phone, '商品管理')
  const goods = phone.frame('merchants-goods', 'merchants-goods-frame1')
  const category = goods.getByRole('button', { name: '食品' })
  const { y, height } = (await category.boundingBox())!
  // The finger moves right along the middle of the category row. At its start the row can't scroll
  // further that way, so the gesture could otherwise reach the page around it.
  await phone.swipe({ x: 60, y: y + height / 2 }, { x: 330, y: y + height / 2 })
  // A tap that still selects the category shows that the same list of goods is in view.
  await category.tap()
  await expect(category).toHaveClass(/on/)
  expect(await phone.windows()).toEqual(['root', 'merchant-home', 'merchants-goods'])
})
