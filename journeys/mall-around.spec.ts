/*
 * Drives the goods, store and personal pages of the mall as one signed-in user, and compares what
 * they show with the back office data. Each journey starts the app, reaches a page by taps or by
 * opening a named window, and reads the window list where it matters which pages are open. The
 * expected goods come from the opening data, while the order count and the broadcast go through
 * the `office` object handed to the test.
 */
import { openingGoods, ordersOf, userByMobile } from '../backoffice/index.ts'
import { goOnAir } from '../backoffice/live/lives.ts'
import { expect, test } from './support/app'

const mobile = '13800000002'

test.use({ account: mobile })

/**
 * The first goods of this store serve two of the journeys, so the opening data must keep at least
 * one here.
 */
const shelf = openingGoods.Z.filter(({ store }) => store.id === '602')

test('a user opens the store of some goods, sorts its goods, and opens others', async ({ phone }) => {
  await phone.started()
  await phone.open('goods-details1', 'mall/goods-details', { id: shelf[0].id })
  await phone.page('goods-details1').getByText('进入店铺').tap()
  const store = phone.page('mall-shop')
  const first = store.locator('.goods-card').first()
  // `toSorted` returns a new array, so `shelf[0]` stays the same goods for the other journeys.
  const [cheapest] = shelf.toSorted((one, other) => one.price - other.price)
  await store.getByRole('button', { name: '价格' }).tap()
  await expect(first).toContainText(cheapest.title)
  // The second tap turns the order round, which moves the cheapest goods away from the front. This
  // needs at least two different prices in the store.
  await store.getByRole('button', { name: '价格' }).tap()
  await expect(first).not.toContainText(cheapest.title)
  await first.tap()
  // The name of the last window depends on which goods came first, so any string will do.
  await expect.poll(() => phone.windows()).toEqual(['root', 'goods-details1', 'mall-shop', expect.any(String)])
})

test('the personal page of the mall counts the open orders, and opens their list', async ({ phone, office }) => {
  const user = userByMobile(office, mobile)!
  await phone.started()
  await phone.frame('root', 'home').getByText('自营商城').first().tap()
  await phone.page('mall').getByText('我的', { exact: true }).tap()
  const mine = phone.page('mall-mine')
  const waiting = ordersOf(office, user).filter(({ source, state }) => source === 'Z' && state === 'paid').length
  await expect(mine.getByRole('button', { name: '待发货' })).toContainText(String(waiting))
  await mine.getByRole('button', { name: '待发货' }).tap()
  const list = phone.frame('mall-order', 'order-mall-frame0')
  await expect(list.locator('article')).toHaveCount(waiting)
})

test('an anchor collects goods for a broadcast, and the goods page has a bubble that can be moved and closed', async ({
  phone,
  office,
  page,
}) => {
  const anchor = userByMobile(office, mobile)!
  // The role is set before the restart, so that the app starts with this user as an anchor. The id
  // has to match the one given to `goOnAir` below.
  anchor.anchor = { type: 1, id: '9001', roomId: '90010' }
  await phone.restart()
  await phone.started()
  await phone.open('goods-details1', 'mall/goods-details', { id: shelf[0].id })
  await phone.page('goods-details1').getByText('采集直播商品').tap()
  await expect(phone.page('goods-details1').getByText('取消采集商品')).toBeVisible()

  goOnAir(office, { anchor: '9001', title: '晚间直播', img: '', tag: 1, goods: [shelf[0].id] })
  await phone.open('goods-details2', 'mall/goods-details', { id: shelf[0].id })
  const goods = phone.page('goods-details2')
  const live = goods.locator('.floating', { hasText: '直播讲解' })
  // Waits until the window has stopped moving.
  await live.tap({ trial: true })
  const { x, y, width, height } = (await live.boundingBox())!
  // The drag starts at the centre of the bubble and ends near the top left corner, above the limit
  // for its height.
  const middle = { x: x + width / 2, y: y + height / 2 }
  await phone.swipe(middle, { x: 60, y: 20 })
  // The bubble moves to the nearer side, and stays below the upper tenth of the page.
  await expect.poll(async () => (await live.boundingBox())!.x).toBeLessThan(30)
  // A precision of 0 allows less than half a pixel of difference. On a page 800 pixels high the
  // bubble must rest at 80, although the finger went up to 20.
  expect((await live.boundingBox())!.y).toBeCloseTo(page.viewportSize()!.height / 10, 0)
  // An unchanged window list shows that the drag did not count as a tap on the bubble or as a
  // swipe back.
  expect(await phone.windows()).toEqual(['root', 'goods-details1', 'goods-details2'])
  await live.getByRole('button', { name: '关闭' }).tap()
  await expect(live).toHaveCount(0)
})
