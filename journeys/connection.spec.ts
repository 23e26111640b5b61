/*
 * Takes away the connection, single scripts, pictures or the speed of the server, and checks what
 * the user sees meanwhile and that the app recovers without a restart. Most tests follow the same
 * path: block something, look at the notice or toast, unblock it, and wait for the content. Routes
 * and delays must be set before the request they concern, whereas `online` is sent by hand after
 * the connection is back.
 */
import { expect, test } from './support/app'
import { cards } from './support/goods'

const search = 'goods/search'

test('pages can be reloaded without a connection, and load their data once there is one', async ({
  phone,
  context,
  page,
}) => {
  const home = phone.frame('root', 'home')
  const icon = home.getByText('淘宝', { exact: true })
  const pullDown = async () => {
    // Marks the element of the current page. A reload builds a new element without this id, so the
    // mark disappears only if the page was really replaced.
    await icon.evaluate((element) => element.setAttribute('id', 'former'))
    await phone.swipe({ x: 200, y: 300 }, { x: 200, y: 600 })
    await expect(home.locator('#former')).toHaveCount(0)
    await expect(icon).toBeInViewport()
  }
  await phone.started()

  await context.setOffline(true)
  // Repeated because a reload without a connection must leave a page that can itself be reloaded.
  for (let i = 0; i < 3; i++) await pullDown()

  // The goods load by themselves. Chromium sends no `online` event after simulated touches, so the journey sends it.
  await context.setOffline(false)
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await expect(cards(home).first()).toBeVisible()
  for (const name of ['one', 'two', 'three']) {
    await phone.open(name, search)
    // The windows are left open on top of each other, so each new one must come to the front.
    await expect(phone.page(name).getByRole('searchbox')).toBeInViewport()
  }
})

test.describe('if the code of a page cannot be loaded', () => {
  const code = /\/code\/(search|goods-cate|live-details-frame)-/
  // Blocked before the app starts, as it loads the code of likely pages ahead.
  test.beforeEach(({ context }) => context.route(code, (route) => route.abort()))

  test('a toast says so, and the page opens once there is a connection', async ({ phone, context, page }) => {
    await phone.started()
    await phone.open('search', search)
    await expect(phone.toast()).toHaveText('当前无网络，请稍后重试')
    // The window whose code failed must not stay behind empty, or it would cover the home page.
    expect(await phone.windows()).toEqual(['root'])

    // A tab shows a notice until its page can be loaded.
    const tab = phone.frame('root', 'goods-cate')
    await phone.page('root').getByText('分类', { exact: true }).tap()
    await expect(tab.getByRole('button', { name: '刷新一下' })).toBeInViewport()

    await context.unroute(code)
    // Prompts the tab to try again by itself. The search was given up, so it has to be opened once
    // more below.
    await page.evaluate(() => dispatchEvent(new Event('online')))
    await expect(tab.getByText('女装').first()).toBeInViewport()
    await phone.open('search', search)
    await expect(phone.page('search').getByRole('searchbox')).toBeInViewport()
  })

  test('a live room shows a notice, and its controls once there is a connection', async ({ phone, context, page }) => {
    await phone.started()
    await phone.open('live-details-win', 'videolive/live-details-win', { aid: '8001' })
    const room = phone.frame('live-details-win', 'pelDolive-details-frameVux')
    await expect(room.getByRole('button', { name: '刷新一下' })).toBeInViewport()
    await context.unroute(code)
    await page.evaluate(() => dispatchEvent(new Event('online')))
    // The room replaces its notice without being opened again, as only its inner frame had failed
    // to load.
    await expect(room.getByRole('button', { name: '关闭' })).toBeInViewport()
  })
})

test('pictures that could not be loaded are loaded again', async ({ phone, context }) => {
  const pictures = /\/(pic|image)\//
  // Has to precede the start, since pictures loaded by then would not fail.
  await context.route(pictures, (route) => route.abort())
  await phone.started()
  const picture = cards(phone.frame('root', 'home')).first().locator('img').first()
  await picture.scrollIntoViewIfNeeded()
  // A picture that failed is hidden, so no broken image is seen. It becomes visible again once it
  // has loaded.
  await expect(picture).toHaveCSS('visibility', 'hidden')
  await context.unroute(pictures)
  await expect(picture).toHaveAttribute('src', /\/pic\//)
  await expect(picture).toHaveCSS('visibility', 'visible')
})

test('a popup that is still loading does not block taps', async ({ phone, context }) => {
  await phone.started()
  // This handler neither answers nor aborts, so the request stays pending and the popup never
  // finishes loading.
  await context.route('**/code/cate-nave*', () => undefined)
  await phone.page('root').getByRole('button', { name: '全部分类' }).tap()
  await expect(phone.document.locator('[data-frame=layer-cate-nave]')).toHaveCount(1)
  await phone.frame('root', 'home').getByText('淘宝', { exact: true }).tap()
  await expect.poll(() => phone.windows()).toHaveLength(2)
  await phone.back()
  // The first step back closes the page, the second the popup that is still waiting.
  await phone.back()
  await expect(phone.document.locator('[data-frame=layer-cate-nave]')).toHaveCount(0)
})

test.describe('on a slow server', () => {
  test.use({ account: '13800000001' })

  test('a skeleton has the shape of the orders until they have loaded', async ({ phone, office }) => {
    await phone.started()
    // Set after the start and before the page opens. Three seconds leave enough time to count the
    // parts of the skeleton before the orders replace it.
    office.faults.delay('mall_order', 3000)
    await phone.open('order', 'o2o-mall/order-win', { type: 'mall' })

    // The parts of these cards aren't marked for the skeleton. It finds the pictures and texts by itself.
    const orders = phone.frame('order', 'order-mall-frame*')
    const parts = (name: string) => orders.locator(`.skeleton > .skeleton-${name}`)
    await expect(parts('block')).toHaveCount(3)
    await expect(parts('square')).toHaveCount(3)
    // At least ten rows for three cards means that the texts of a card have rows of their own,
    // more than three on average.
    expect(await parts('row').count()).toBeGreaterThan(9)

    await expect(orders.getByText('查看订单').first()).toBeVisible()
    await expect(orders.locator('.skeleton')).toHaveCount(0)
  })
})
