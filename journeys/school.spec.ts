/*
 * Opens a video and an article from the business school as a reader would. The video fails to load
 * at first and is then played again, so the journey covers both the recovery of the player and the
 * counting of views. The number of views is read before the first tap and compared after the
 * player has closed. The article is reached through the list of its category.
 */
import { expect, test } from './support/app'

test.use({ account: '13800000004' })

test('the business school has videos and articles, which are also listed by category', async ({ phone, page }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('商学院').tap()
  const school = phone.page('business-school')
  const lesson = school.locator('article').filter({ hasText: '看视频学提现' })
  const views = lesson.locator('.figures span').last()
  // Removes everything but the digits, so that a unit after the number doesn't matter.
  const before = Number(await views.textContent().then((text) => text?.replace(/\D/g, '')))

  // A tap on the title of a video does nothing. Only its cover opens it.
  await lesson.getByRole('heading').tap()
  const isFilm = /\.(mp4|webm)$/
  // The film is blocked before the cover is tapped, so the player's first attempt has to fail.
  await page.route(isFilm, (film) => film.abort())
  await lesson.getByRole('button', { name: '播放' }).tap()
  const player = phone.page('video-player')
  const video = player.locator('video')
  // The code is undefined as long as the video has no error. Playing again makes sense once the
  // failure has arrived.
  await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.error?.code)).toBeDefined()
  await page.unroute(isFilm)
  await player.getByRole('button', { name: '播放', exact: true }).tap()
  await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
  await phone.back()
  // The failed attempt and the second one count as a single view, and the tap on the title as
  // none: 41 becomes 42.
  await expect(views).toContainText(String(before + 1))

  await school.getByRole('button', { name: '新手入门' }).tap()
  const category = phone.page('school-cate')
  await expect(category.locator('article')).toHaveCount(3)
  await category.getByText('返利是怎么来的？三分钟看懂订单的一生').tap()
  const article = phone.page('school-detial')
  // The title is cut after ten characters. The end of the pattern matters, as the full title goes
  // on after them.
  await expect(article.getByRole('banner')).toHaveText(/返利是怎么来的？三分$/)
  await expect(article.getByText('第一步')).toBeVisible()
})
