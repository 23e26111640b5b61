/*
 * Opens the pages that gather goods by brand, theme, coupon or topic, and checks that each leads
 * to the right goods. Most tests enter by fromHome, then read a name or title from a card and look
 * for it on the next page, so they don't depend on particular goods. One test starts as a visitor
 * and logs in halfway, to see that the open windows survive.
 */
import { expect, test } from './support/app'
import { cards } from './support/goods'
import type { Phone } from './support/phone'

test.use({ account: '13800000004' })

/** Taps an entry of the home page, even if it is on another page of the entries. */
async function fromHome(phone: Phone, name: string) {
  await phone.started()
  // A real tap needs the entry to be in view. The dispatched event reaches it without scrolling or
  // swiping there.
  await phone.frame('root', 'home').getByText(name, { exact: true }).dispatchEvent('click')
}

test('the page of a brand shows its name and sells its goods', async ({ phone }) => {
  await fromHome(phone, '大牌馆')
  await phone.page('big-brand').getByRole('button', { name: '鞋靴' }).tap()
  const shoes = phone.frame('big-brand', 'big-brand-frame4')
  // Placeholders must be gone first, or else the name could be read from a card that is not filled
  // yet.
  await expect(shoes.locator('.skeleton')).toHaveCount(0)
  const card = shoes.locator('article').first()
  const name = await card.getByRole('heading', { level: 3 }).innerText()
  await card.getByText('进店').tap()

  const brand = phone.page('pelDobigbrandlistVux')
  await expect(brand.getByRole('heading', { level: 2 })).toHaveText(name)
  await expect(brand.locator('article').first()).toContainText(name)
  await brand.locator('article').first().tap()
  await expect(phone.page('goods-details*').getByText(name).first()).toBeVisible()
})

test('goods in the web shop of a brand open in the app', async ({ phone }) => {
  await fromHome(phone, '品牌店铺')
  const shop = phone.frame('brand-shop', 'brand-shop-frame0').locator('article').first()
  const name = await shop.getByRole('heading').innerText()
  await shop.tap()
  // The shop is a web page inside an iframe. A link tapped in there must open the app's own window
  // for goods.
  await phone.page('url').frameLocator('iframe').getByRole('link').first().tap()
  await expect(phone.page('goods-details*').getByText(name).first()).toBeVisible()
})

test.describe('a visitor', () => {
  test.use({ account: '', settings: { carrier: '' } })

  test('logs in to open a shop, and keeps the open windows as a member', async ({ phone }) => {
    const cate = phone.page('cate9')
    await phone.open('cate9', 'special/cate', { title: '食品', parameter: { apitype: 'tb', cid: 9 } })
    // The list starts with ten cards. This number is the basis for the check after the login,
    // where scrolling must add ten more.
    await expect(cards(cate)).toHaveCount(10)
    await phone.open('brand-shop', 'special/brand-shop-win')
    const shop = phone.frame('brand-shop', 'brand-shop-frame0').locator('article').first()
    await shop.tap()
    await phone.loginBySms('13800000004')
    // The login has closed and the shop has not opened by itself, so the windows are the same as
    // before. The second tap now opens the shop.
    await expect.poll(() => phone.windows()).toEqual(['root', 'cate9', 'brand-shop'])
    await shop.tap()
    await expect(phone.page('url').frameLocator('iframe').getByRole('link').first()).toBeVisible()

    await phone.back()
    await expect.poll(() => phone.windows()).toEqual(['root', 'cate9', 'brand-shop'])
    await phone.back()
    // Cards carry one of two labels about earnings, hence or(). It is enough that one is attached,
    // as it need not be in view.
    await expect(cate.getByText('升级赚').or(cate.getByText('预估赚')).first()).toBeAttached()
    // Scrolling to the end asks for the next ten, which shows that a page opened before the login
    // still loads more.
    await cate.locator('body').evaluate(() => scrollTo(0, document.documentElement.scrollHeight))
    await expect(cards(cate)).toHaveCount(20)
  })
})

test('a theme of PDD opens a page with its goods', async ({ phone }) => {
  await fromHome(phone, '拼多多')
  await phone.frame('pdd', 'home').getByText('主题会场', { exact: true }).tap()
  const venue = phone.page('pddspecial').locator('article').nth(1)
  // The title is read before the banner is tapped, and must turn up on the page of that theme.
  const title = await venue.getByRole('heading', { level: 4 }).first().innerText()
  await venue.locator('.banner').tap()
  await expect(phone.page('pelDopdd-special-listVux').getByText(title).first()).toBeVisible()
})

test('goods with large coupons are filtered by category', async ({ phone }) => {
  await fromHome(phone, '大额券')
  const list = phone.page('coupon-live-largeCoupon')
  await expect(list.locator('article').first()).toContainText('元券')
  await list.getByLabel('全部分类').tap()
  await list.locator('li').getByText('宠物').tap()
  await expect(list.getByRole('heading', { name: '全部分类' })).toBeHidden()
  // The expectation repeats until the filtered list has replaced the old one. Any word about pets
  // will do, as the goods themselves may vary.
  await expect(list.locator('article').first()).toContainText(/[猫狗宠鱼]/)
})

test('a topic among the categories of the home page has tabs of its own', async ({ phone }) => {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '零食铺' }).tap()
  const topic = phone.frame('root', 'home3')
  // The topic has slides of its own, and cards of neighbouring tabs may exist as well, so the
  // locator keeps to the active slide.
  const goods = topic.locator('.swiper-slide-active article')
  await expect(goods.first()).toBeInViewport()
  await expect(topic.locator('.skeleton')).toHaveCount(0)

  // The finger moves 270 pixels to the left. While the topic still has a next tab, the swipe must
  // turn that and not the home page.
  await phone.swipe({ x: 330, y: 600 }, { x: 60, y: 600 })
  await expect(topic.locator('nav .on')).toHaveText('零食')
  await topic.getByLabel('全部分类').tap()
  await topic.locator('li').getByText('猫咪也要吃').tap()
  await expect(goods.first()).toContainText(/[猫喵]/)

  // A swipe on the last tab turns to the next category of the home page.
  await phone.swipe({ x: 330, y: 600 }, { x: 60, y: 600 })
  await expect(phone.page('root').locator('header .cur')).toHaveText('美妆')
})
