/*
 * Checks the lists of saved and recently viewed goods against what the office keeps for the same
 * user. Most goods are saved directly in the office, which fixes their number and order before the
 * list opens. The journeys then remove goods through the pages, and compare the remaining cards or
 * the office's records with the expected count. Footprints are the exception, as they come from
 * really opening the goods.
 */
import { binding, userByMobile } from '../backoffice/index.ts'
import { catalogue } from '../backoffice/goods/catalogue.ts'
import { favoritesOf, saveFavorite } from '../backoffice/goods/favorites.ts'
import { footprintsOf } from '../backoffice/goods/footprints.ts'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'

const mobile = '13800000002'
test.use({ account: mobile })

// Otherwise a popup that offers to bind a WeChat account would cover the personal centre.
test.beforeEach(({ office }) => void (binding(office).phone_wx = 0))

/**
 * Takes the first goods with this letter in the order of the catalogue, so equal calls return the
 * same goods. If there are fewer than asked for, the result is shorter.
 */
const some = (letter: string, count: number) => catalogue.filter((goods) => goods.letter === letter).slice(0, count)

test('a user opens saved goods, and removes one or several of a kind', async ({ phone, office }) => {
  const user = userByMobile(office, mobile)!
  const saved = () => favoritesOf(office, user).length
  const wanted = some('J', 1)[0]
  // Eight goods are saved, seven with P and one with J. After the one with J is deleted, seven
  // must be left.
  for (const goods of [...some('P', 7), wanted]) saveFavorite(office, user, goods.letter, goods.id)

  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText('收藏', { exact: true }).tap()
  const window = phone.page('collect')
  const list = phone.frame('collect', 'collect-edit-frame0')
  await list.getByText(wanted.title).tap()
  await expect(phone.page('goods-details*').getByText(wanted.title).first()).toBeVisible()
  await phone.back()

  await list.getByRole('button', { name: '删除' }).tap()
  await expect(list.getByText('暂无收藏')).toBeVisible()
  expect(saved()).toBe(7)

  await window.getByText('拼多多').tap()
  await window.getByText('管理').tap()
  const others = phone.frame('collect', 'collect-edit-frame1')
  await others.getByRole('checkbox').nth(1).tap()
  await others.getByRole('button', { name: '清理' }).tap()
  await expect(others.getByText('删除成功')).toBeVisible()
  // The message in the page and the office's records are separate checks. One ticked card takes
  // the number from 7 to 6.
  await expect.poll(saved).toBe(6)
  // The goods that were saved first must still be there, which shows that the tick removed another
  // one.
  await expect(others.getByRole('checkbox', { name: some('P', 7)[0].title })).toBeVisible()
  await others.getByRole('checkbox', { name: '全选' }).tap()
  await others.getByRole('button', { name: '清理' }).tap()
  await expect(others.getByText('暂无收藏')).toBeVisible()
  expect(saved()).toBe(0)
})

test('the list of saved goods misses none after some were removed, in the list or on their details page', async ({
  phone,
  office,
}) => {
  const user = userByMobile(office, mobile)!
  const goods = some('J', 18)
  // Saved in reverse, so that goods[0] is the newest and the list, with the newest on top, has the
  // same order as the array.
  for (const { letter, id } of goods.toReversed()) saveFavorite(office, user, letter, id)
  await phone.open('collect', 'user/collect-edit-win')
  const list = phone.frame('collect', 'collect-edit-frame0')
  const remove = list.getByRole('button', { name: '删除' })
  // Waiting until the title is hidden makes sure that the first delete button belongs to the next
  // goods when the loop goes on.
  for (const { title } of goods.slice(0, 3)) {
    await expect(list.getByText(title)).toBeVisible()
    await remove.first().tap()
    await expect(list.getByText(title)).toBeHidden()
  }
  const last = list.getByText(goods.at(-1)!.title)
  // The list grows while it is scrolled, so its end moves away. Each try scrolls down again, and
  // the short timeout ends a try quickly instead of waiting at an old end.
  await expect(async () => {
    await list.locator('body').evaluate(() => scrollTo(0, document.documentElement.scrollHeight))
    await expect(last).toBeVisible({ timeout: 500 })
  }).toPass()
  // 18 - 3 = 15. If the list asked for its next page by position after the deletions, goods that
  // had moved up would be skipped and the count would be lower.
  await expect(remove).toHaveCount(15)

  await last.tap()
  await phone.page('goods-details*').getByRole('button', { name: '收藏' }).tap()
  await expect(phone.toast()).toHaveText('已取消收藏')
  await phone.back()
  // The goods were removed on another page, so the list has to catch up when the user returns to
  // it.
  await expect(last).toBeHidden()
  await expect(remove).toHaveCount(14)
})

test('goods that the user has looked at are listed by day until they are deleted', async ({ phone, office }) => {
  const user = userByMobile(office, mobile)!
  await openGoods(phone)
  // Looking at goods is recorded a little later. Leaving the page waits until the office has the
  // footprint.
  await expect.poll(() => footprintsOf(office, user).length).toBeGreaterThan(0)
  await phone.back()

  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText('足迹', { exact: true }).tap()
  const footprints = phone.page('foot-print')
  // The locator must match a single heading, so this also checks that one day is listed.
  await expect(footprints.getByRole('heading', { name: /^\d{4}-\d\d-\d\d$/ })).toBeVisible()
  await footprints.getByText('管理').tap()
  await footprints.getByRole('checkbox').first().tap()
  await footprints.getByRole('button', { name: '删除' }).tap()
  await expect(footprints.getByText('暂无足迹')).toBeVisible()
  expect(footprintsOf(office, user)).toEqual([])
})
