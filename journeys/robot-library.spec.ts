import { postsOf } from '../backoffice/index.ts'
import { pick } from '../backoffice/robot/queue.ts'
import { postsOn } from '../backoffice/sharing/posts.ts'
import { robotShelves } from '../backoffice/sharing/shelves.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'
import { haveRobot } from './support/robot'

const account = '13800000004'

test.use({ account })

const library = 'robot-circle-index'

/** Opens the library from the personal centre. */
async function openLibrary(phone: Phone) {
  await phone.started()
  await phone.page('root').getByText('我的', { exact: true }).tap()
  await phone.frame('root', 'user').getByText('选品库').tap()
  return phone.frame(library, 'robot-circle-index-frame0')
}

test('a user selects posts in the list and on a details page, and removes one in the cart', async ({ phone }) => {
  await phone.started()
  await haveRobot(phone, account)
  const posts = await openLibrary(phone)
  const [first, second] = [0, 1].map((index) => posts.locator('.post-card').nth(index))
  await first.getByRole('button', { name: '选取' }).tap()
  await expect(first.getByRole('button', { name: '已选取' })).toBeVisible()

  await second.getByRole('button', { name: '查看详情' }).tap()
  const chat = phone.frame('robot-circle-details', 'robot-circle-details-frame0')
  await expect(chat.getByText('去tao寳抢购')).toBeVisible({ timeout: 60_000 })
  await chat.getByRole('button', { name: '选取', exact: true }).tap()
  await expect(chat.getByRole('button', { name: '已选取商品' })).toHaveText(/2/)
  await phone.back()

  await expect(second.getByRole('button', { name: '已选取' })).toBeVisible()
  await posts.getByRole('button', { name: '已选取商品' }).tap()
  const cart = phone.frame(library, 'robot-circle-shopcar')
  await expect(cart.getByText('已选取商品(2)')).toBeVisible()
  await cart.getByRole('button', { name: '移除' }).first().tap()
  await expect(cart.getByText('已选取商品(1)')).toBeVisible()
  await cart.getByRole('button', { name: '关闭' }).tap()
  await expect(second.getByRole('button', { name: '选取', exact: true })).toBeVisible()
  await expect(first.getByRole('button', { name: '已选取' })).toBeVisible()
})

test('the cart goes on to its last post after the user has looked at one', async ({ phone, office }) => {
  await phone.started()
  const robot = await haveRobot(phone, account)
  const chosen = Object.values(robotShelves).flatMap((shelf) => postsOn(office, shelf))
  for (const post of chosen.slice(0, 20)) pick(office, robot, post)
  const posts = await openLibrary(phone)
  await posts.getByRole('button', { name: '已选取商品' }).tap()
  const cart = phone.frame(library, 'robot-circle-shopcar')
  const rows = cart.locator('.item')
  await rows.first().locator('.goods').tap()
  await expect.poll(() => phone.windows()).toHaveLength(3)
  const renewed = phone.document.waitForResponse(/getCloudlList/)
  await phone.back()
  await renewed
  await expect(async () => {
    await cart.locator('.items').evaluate((panel) => panel.scrollTo(0, panel.scrollHeight))
    await expect(rows).toHaveCount(20, { timeout: 500 })
  }).toPass()
})

test('a user searches the library, and the robot posts a result to Moments', async ({ phone, office }) => {
  await phone.started()
  const robot = await haveRobot(phone, account)
  await openLibrary(phone)
  const openSearch = phone.page(library).getByRole('button', { name: '搜索' })
  await openSearch.tap()
  const search = phone.frame(library, 'robot-circle-search')
  await search.getByRole('searchbox').fill('牛奶')
  await search.getByRole('searchbox').press('Enter')
  await search.getByText('搜京东').tap()
  const post = search.locator('.post-card', { has: search.locator('img[src*="jd"]') }).first()
  await expect(post).toContainText('牛奶')
  await post.getByRole('button', { name: '一键发圈' }).tap()
  await expect.poll(() => postsOf(office, robot)).toMatchObject([{ link: expect.stringMatching(/^优惠链接：\[http/) }])

  await phone.back()
  await openSearch.tap()
  await expect(search.getByRole('button', { name: '牛奶' })).toBeVisible()

  await search.getByRole('button', { name: '返回' }).tap()
  await expect(openSearch).toBeVisible()
  await expect(search.getByRole('searchbox')).toBeHidden()
})
