import { expect, test } from './support/app'
import type { Phone } from './support/phone'

test.use({ account: '13800000004' })

const home = 'videolive-index'
/** The list of a category, by its index. */
const list = (phone: Phone, channel: 'live' | 'video', index: number) => phone.frame(home, `${channel}category${index}`)

test('a user finds live rooms by category, and opens the anchor and the shop of a video', async ({ phone }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('全部直播').tap()
  const head = phone.page(home)
  const all = list(phone, 'live', 0).locator('article')
  await expect(all.nth(3)).toBeVisible()

  await head.getByRole('button', { name: '全部分类' }).tap()
  await phone.frame(home, 'liveCateNave').getByText('美妆').tap()
  await expect(head.locator('.strip .on')).toHaveText('美妆')
  const room = list(phone, 'live', 3).locator('article').first()
  // Until the list has loaded, it has samples without a name.
  await expect(room.locator('.anchor')).toHaveText(/\S/)
  const host = await room.locator('.anchor').textContent()
  await room.tap()
  const overlay = phone.frame('live-details-win', 'pelDolive-details-frameVux')
  await expect(overlay.locator('.host b')).toHaveText(host!)
  await phone.back()

  await head.getByText('视频', { exact: true }).tap()
  await expect(head.locator('.strip .on')).toHaveText('精选')
  await list(phone, 'video', 0).locator('article').nth(1).tap()
  const video = phone.page('video-details').locator('section[aria-hidden=false]')
  await video.locator('.host button').first().tap()
  const anchor = phone.page('video-mycenter-win')
  await anchor.getByRole('button', { name: '关注' }).tap()
  await expect(anchor.getByRole('button', { name: '已关注' })).toBeVisible()
  await phone.frame('video-mycenter-win', 'video-mycenter-frame0').getByRole('button', { name: '店铺' }).tap()
  await expect(phone.page('mall-shop').getByRole('heading').first()).toBeVisible()
  await phone.back()
  await phone.back()
  await expect(video.getByRole('button', { name: '已关注' })).toBeVisible()
})

test('a swipe on the banner turns only the banner, and a swipe below it the category', async ({ phone }) => {
  await phone.started()
  await phone.open(home, 'videolive/video-index-win', { type: 'live' })
  const chosen = phone.page(home).locator('.strip .on')
  const banner = list(phone, 'live', 0).locator('.banner')
  await expect(banner.locator('.swiper-initialized')).toBeVisible()
  const shown = await banner.locator('.swiper-slide-active img').getAttribute('src')
  await phone.swipe({ x: 300, y: 200 }, { x: 80, y: 200 })
  await expect(banner.locator('.swiper-slide-active img')).not.toHaveAttribute('src', shown!)
  await expect(chosen).toHaveText('精选')
  await expect(async () => {
    await phone.swipe({ x: 300, y: 500 }, { x: 60, y: 500 })
    await expect(chosen).toHaveText('穿搭', { timeout: 1000 })
  }).toPass()
})

test('if the categories cannot be loaded, a button loads them again', async ({ phone, office }) => {
  await phone.started()
  office.faults.refuse('anchor/getCate')
  await phone.open(home, 'videolive/video-index-win')
  const again = phone.page(home).getByRole('button', { name: '刷新一下' })
  await expect(again).toBeVisible()
  office.faults.clear()
  await again.tap()
  await expect(list(phone, 'video', 0).locator('article').first()).toBeVisible()
})

test('a page that was opened without a connection loads its categories and its banner once there is one', async ({
  phone,
}) => {
  await phone.started()
  await phone.settings({ connection: 'none' })
  await phone.open(home, 'videolive/video-index-win')
  const head = phone.page(home)
  await expect(head.getByText('当前无网络')).toBeVisible()
  await phone.settings({ connection: 'wifi' })
  await expect(list(phone, 'video', 0).locator('article').first()).toBeVisible()
  await expect(head.locator('.ground img.on').first()).toBeVisible()
})
