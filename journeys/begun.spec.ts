/*
 * Checks that what a user has begun is completed in spite of an early exit or a broken connection.
 * The order test holds back the answer of Taobao with a route, and the points test uses the faults
 * of the office. Both compare a count from before with one from after, so a lost and a doubled
 * result fail alike.
 */
import { ordersOf, points, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'

const account = '13800000004'

test.use({ account, settings: { login: 'agreed', advert: 'watched' } })

test('an order at Taobao is credited even if the user leaves the goods before Taobao has answered', async ({
  phone,
  office,
  page,
}) => {
  const orders = () => ordersOf(office, userByMobile(office, account)!).length
  const before = orders()
  let answer = () => {}
  // The executor runs at once, so answer is already the real function when the route is set up.
  // Requests wait there until it is called.
  const released = new Promise<void>((left) => (answer = left))
  await page.route('**/taobao-order', (route) => released.then(() => route.continue()))

  const details = await openGoods(phone)
  await details.getByRole('button', { name: '购买省' }).tap()
  await page.getByRole('button', { name: '立即购买' }).tap()
  await phone.back()
  // One window left means that the goods are closed while the order is still pending.
  await expect(page.locator('.window.shown:not(.closed)')).toHaveCount(1)
  answer()
  await expect.poll(orders).toBe(before + 1)
  await expect(page.locator('.closed')).toHaveCount(0)
})

test('a watched video earns its points exactly once, even if the connection is lost and the app restarts', async ({
  phone,
  office,
}) => {
  const has = () => points(office, userByMobile(office, account)!)
  // The debt is kept in localStorage, which outlives a restart. It is an empty object once
  // everything is settled.
  const owed = () => phone.document.evaluate(() => localStorage['app:owed'] ?? '')
  await phone.started()
  const before = has()
  await phone.open('task-index', 'marketing/task-index')
  office.faults.silence('user_sign/videoScore')
  await phone.page('task-index').getByText('翻倍领取x2').tap()
  await expect.poll(owed).toContain('videoScore')
  await phone.settings({ connection: 'none' })
  await phone.restart()
  await phone.started()

  // The call reaches the server, but its answer gets lost.
  office.faults.clear()
  office.faults.lose('user_sign/videoScore')
  await phone.settings({ connection: 'wifi' })
  await expect.poll(has).toBe(before + 20)
  office.faults.clear()
  // The points were credited but the app never heard of it, so it must ask again. That repeated
  // call must clear the debt without adding another 20.
  await phone.restart()
  await expect.poll(owed).toBe('{}')
  expect(has()).toBe(before + 20)
})
