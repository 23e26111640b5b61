/*
 * Covers the ways to find goods: by a suggestion, by typing, by the history, and by the categories
 * of goods or short videos. Several journeys are about order in time, such as a double tap, pages
 * that load while the user scrolls, or an answer that arrives after a newer search. For these, the
 * office can delay its answers and the phone can lose its connection. The calls that the office
 * has received show what was really asked for.
 */
import type { FrameLocator } from '@playwright/test'
import { expect, test } from './support/app'
import { cards, isAscending, pricesOf } from './support/goods'
import type { Phone } from './support/phone'

async function openSearch(phone: Phone): Promise<FrameLocator> {
  await phone.page('root').getByText('搜商品标题').tap()
  const search = phone.page('search')
  await expect(search.getByText('大家都在搜')).toBeVisible()
  return search
}

test('a suggestion finds goods, and is kept in the search history', async ({ phone }) => {
  const search = await openSearch(phone)
  await search.getByRole('searchbox').pressSequentially('跑步')
  // The double tap must count as one search. The check of the windows below would find a second
  // search page.
  await search.getByText('跑步鞋', { exact: true }).dblclick()
  await expect(cards(search)).toHaveCount(10)
  expect(await phone.windows()).toEqual(['root', 'search'])

  const title = await cards(search).first().locator('h3').innerText()
  await cards(search).first().tap()
  await expect(phone.page('goods-details*').getByText(title.trim()).first()).toBeVisible()
  // The first step back closes the details, the second one the search page. The history is then
  // read from a newly opened page.
  await phone.back()
  await phone.back()
  const history = (await openSearch(phone)).locator('section', { hasText: '搜索记录' })
  await history.getByText('跑步鞋').tap()
  // The locator is looked up again with each use, so it works for the reopened search page, too.
  await expect(cards(search).first()).toContainText(title.trim())
})

test('goods stay sorted across the pages of the list', async ({ phone }) => {
  const search = await openSearch(phone)
  await search.getByRole('searchbox').fill('运动')
  await search.getByRole('searchbox').press('Enter')
  await search.getByText('价格').tap()
  // Each try scrolls to the footer, which makes the list load more. With 10 goods to a page, more
  // than 30 cards need a fourth page, so the prices are compared across several borders between
  // pages.
  await expect
    .poll(async () => {
      await search.locator('.list-footer').scrollIntoViewIfNeeded()
      return cards(search).count()
    })
    .toBeGreaterThan(30)
  expect(isAscending(await pricesOf(search))).toBe(true)
})

test('a search without a connection runs once there is one, unless another search replaces it', async ({
  phone,
  office,
}) => {
  const search = await openSearch(phone)
  await phone.settings({ connection: 'none' })
  await search.getByRole('searchbox').fill('耳机')
  await search.getByRole('searchbox').press('Enter')
  await expect(search.getByText('当前无网络，稍后刷新重试')).toBeVisible()

  // The search runs by itself. Its late answer must not replace the goods of the next search.
  office.faults.delay('goods_list', 400)
  // Both waits start before the connection returns, as the search may run at once and would
  // otherwise be missed.
  const late = phone.document.waitForResponse(/goods_list.*apitype=tb/)
  const asked = phone.document.waitForRequest(/goods_list.*apitype=tb/)
  await phone.settings({ connection: 'wifi' })
  await asked
  // The delay is lifted after the late search has gone out, so that it doesn't hold up the next
  // one.
  office.faults.clear()
  await search.getByText('京东', { exact: true }).tap()
  await expect(cards(search).first()).toContainText('京东自营')
  await (await late).finished()
  // Having the late answer doesn't mean that the page has dealt with it. One frame and one more
  // task give it the time to draw, as the check below would otherwise pass too early.
  await search.locator('html').evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))))
  await expect(cards(search).first()).toContainText('京东自营')
})

test('scrolling to another category marks it in the list of categories', async ({ phone }) => {
  await phone.open('goods-cate', 'goods/goods-cate', { type: 'jd' })
  const page = phone.page('goods-cate')
  const marked = page.locator('nav .on')
  await expect(page.getByText('运动鞋')).toBeInViewport()

  await page.getByRole('button', { name: '食品' }).tap()
  await expect(marked).toHaveText('食品')
  await expect(page.getByRole('heading', { name: '食品' })).toBeInViewport()

  // The wheel scrolls what is under the pointer, so the pointer has to be above the goods and not
  // above the list of categories.
  await page.getByRole('heading', { name: '食品' }).hover()
  // The distances go far beyond both ends of the list, which makes the first and the last category
  // the expected ones.
  await phone.document.mouse.wheel(0, -5000)
  await expect(marked).toHaveText('女装')
  await phone.document.mouse.wheel(0, 50_000)
  await expect(marked).toHaveText('文具图书')

  await page.getByText('搜索商品').tap()
  // The categories were opened for type jd, and the search has to start with the same platform.
  await expect(phone.page('search').locator('nav .on').first()).toHaveText('京东')
})

test('each category of short videos has a list of its own', async ({ phone, office }) => {
  await phone.open('douhuo', 'goods/douhuo-win')
  const window = phone.page('douhuo')
  await expect(phone.frame('douhuo', 'pelDodouhuo-frameVux0').locator('article')).toHaveCount(20)
  await window.getByText('数码达人').tap()
  const chosen = phone.frame('douhuo', 'pelDodouhuo-frameVux12').locator('article')
  await expect(chosen.first()).toBeInViewport()
  // The list shows its skeleton first. Its second page may follow at once, so there may be more than 20 cards.
  await expect(chosen.nth(19)).toBeAttached()
  const asked = office.calls.filter(({ endpoint }) => endpoint === 'tao_bao_special/index')
  // The set drops repeated calls for further pages and keeps the order of the first ones. The
  // values match the numbers in the names of the two frames, and no other category was asked for.
  expect([...new Set(asked.map(({ fields }) => fields.haodankuid))]).toEqual(['0', '12'])
})
