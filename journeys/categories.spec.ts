/*
 * Opens category pages directly and checks their subcategories, their sorting by price, and the
 * loading of further goods while scrolling. Each test goes through `open`, which differs only in
 * the platform and category it passes to the page. The expectations on lists poll, because the
 * goods arrive some time after a tap or a scroll.
 */
import { expect, test } from './support/app'
import { cards, isAscending, pricesOf } from './support/goods'
import type { Phone } from './support/phone'

const open = (phone: Phone, name: string, apitype: string, cid: number) =>
  phone.open(name, 'special/cate', { title: name, parameter: { datatype: 'custom', apitype, cid } })

test('a category opens its subcategories, whose goods can be sorted by price', async ({ phone }) => {
  await open(phone, 'cate1', 'tb', 1)
  const women = phone.page('cate1')
  await expect(women.getByText('大家都在买')).toBeVisible()
  await women.getByText('裙装').tap()

  const part = phone.page('cate*')
  await expect(part.getByRole('heading', { name: '裙装' })).toBeVisible()
  expect(await phone.windows()).toEqual(['root', 'cate1', expect.stringMatching(/^cate\d+$/)])

  const price = part.getByRole('button', { name: '价格' })
  await price.tap()
  // The first tap sorts from the highest price down, so the reversed prices must ascend. The
  // second tap turns the order round.
  await expect.poll(async () => isAscending((await pricesOf(part)).reverse())).toBe(true)
  await price.tap()
  await expect.poll(async () => isAscending(await pricesOf(part))).toBe(true)
})

test('a category of another platform has no subcategories and cannot be sorted', async ({ phone, office }) => {
  await open(phone, 'cate1', 'jd', 1)
  const page = phone.page('cate1')
  // Waiting for a card first gives the next two checks their meaning, since a page that is still
  // empty has no button and has made no such call either.
  await expect(cards(page).first()).toBeVisible()
  await expect(page.getByRole('button', { name: '价格' })).toHaveCount(0)
  expect(office.calls.map(({ endpoint }) => endpoint)).not.toContain('goods_cate/cateNext')
})

test('a list on a bad connection misses no page and repeats none', async ({ phone }) => {
  await open(phone, 'cate1', 'tb', 1)
  const page = phone.page('cate1')
  const goods = cards(page)
  const toEnd = () => page.locator('body').evaluate(() => scrollTo(0, document.documentElement.scrollHeight))
  const toTop = () => page.locator('body').evaluate(() => scrollTo(0, 0))
  await expect(goods).toHaveCount(10)

  await phone.settings({ connection: 'none' })
  await toEnd()
  await expect(phone.toast()).toHaveText('当前无网络，请稍后重试')
  // At the end of the list the user can't scroll on, so the next page has to load by itself.
  await phone.settings({ connection: 'wifi' })
  await expect(goods).toHaveCount(20)
  for (const count of [30, 40]) {
    // The page is at its end already, so it goes to the top first. Otherwise scrolling to the end
    // might not move it, and no scroll event would ask for the next ten goods.
    await toTop()
    await toEnd()
    await expect(goods).toHaveCount(count)
  }
  const titles = await goods.locator('h3').allTextContents()
  // A set drops duplicates, so a page that was loaded twice would leave fewer than 40 titles. The
  // goods must have different titles for this.
  expect(new Set(titles).size).toBe(40)
})
