/*
 * Plays real videos in the two players and checks that gestures, buttons and the back key act on
 * the right thing. The position of a video tells whether it plays, as a visible player alone would
 * not. The first journey swipes from one video to the next, then checks that its like and its
 * saved goods are still known on other pages and after reopening. The second one uses the back key
 * in two situations in which it must do different things.
 */
import type { Locator } from '@playwright/test'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

test.use({ account: '13800000004' })

/** Waits until the video has played a little. It may have ended by then, as some are short. */
const hasBegun = (video: Locator) =>
  expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)

/** Swipes to the next video. */
const turn = (phone: Phone) => phone.swipe({ x: 150, y: 600 }, { x: 150, y: 350 })

test('a user swipes to the next short video, likes it, saves its goods and opens them', async ({ phone }) => {
  await phone.started()
  await phone.page('root').getByText('视频', { exact: true }).tap()
  const cards = phone.frame('root', 'douhuo').locator('article')
  const name = cards.nth(1).locator('.goods .ellipsis')
  // The name is read once on the next line, so it must have loaded. It belongs to the second card,
  // while the tap opens the first one, and the swipe must lead from there to this name.
  await expect(name).toHaveText(/\S+/)
  const wanted = await name.textContent()
  await cards.first().tap()

  const player = phone.page('dou-detail')
  // The swipe waits until the first video plays, so that it meets a player that is ready.
  await hasBegun(player.locator('video'))
  await turn(phone)
  await expect(player.getByRole('heading')).toHaveText(wanted!)
  await hasBegun(player.locator('video'))

  const like = player.getByRole('button', { name: '点赞' })
  await like.tap()
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await player.getByRole('button', { name: '收藏' }).tap()
  await expect(player.getByRole('button', { name: '已收藏' })).toBeVisible()
  await player.getByRole('button', { name: '去购买' }).tap()
  // Saving in the player saves the goods themselves, so their own page has to show it, too.
  await expect(phone.page('goods-details*').getByRole('button', { name: '收藏' })).toHaveAttribute(
    'aria-pressed',
    'true',
  )
  await phone.back()
  // The button for playing means that the video was paused while the goods were open.
  await expect(player.getByRole('button', { name: '播放' })).toBeVisible()

  await phone.back()
  // The player that is closing stays in the document for a moment. Opening the next one too early
  // could mix up the two, as they share a name.
  await expect(phone.document.locator('.window.gone')).toHaveCount(0)
  await cards.nth(1).tap()
  // Both states belong to this video and not to the player, so a player that starts with the
  // second card must show them again.
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await expect(player.getByRole('button', { name: '已收藏' })).toBeVisible()
})

test('a video can be shown in landscape, and the back key first turns the screen back', async ({ phone }) => {
  await phone.started()
  await phone.open('find-coupons', 'user/find-coupons')
  await phone.page('find-coupons').getByRole('button', { name: '播放' }).tap()

  const player = phone.page('video-player')
  const video = player.locator('video')
  await hasBegun(video)
  await player.getByRole('button', { name: '横屏' }).tap()
  await expect(phone.document.locator('.screen.landscape')).toBeVisible()
  // In landscape, the back key is used up by turning the screen. The player has to stay open, as
  // the next steps use it.
  await phone.back()
  await expect(phone.document.locator('.screen.landscape')).toHaveCount(0)

  await video.tap({ position: { x: 100, y: 200 } })
  await expect(player.getByRole('main')).toHaveClass(/hidden/)
  // With the screen upright, back closes the player even while its controls are hidden.
  await phone.back()
  await expect.poll(() => phone.windows()).not.toContain('video-player')
})
