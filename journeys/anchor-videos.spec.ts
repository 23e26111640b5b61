/*
 * Follows short videos from both sides: a viewer likes one, comments on it and buys its goods, and
 * an anchor publishes one that is listed after its review. Both tests enter through openHome and
 * use hasBegun as proof that a video really plays. Content of the app is sought in the windows and
 * frames of the phone, whereas the album and the payment prompt are sought on the page around
 * them. The purchase is checked against the calls that the office has recorded, and the new video
 * against the public list after a restart.
 */
import type { Locator } from '@playwright/test'
import { ordersOf, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { chooseVariant } from './support/buying'
import type { Phone } from './support/phone'

const viewer = '13800000004'
const anchor = '13800000003'

/** Opens the page with all short videos. */
async function openHome(phone: Phone) {
  // The app has to be running before a window can be opened on top of it.
  await phone.started()
  await phone.open('videolive-index', 'videolive/video-index-win')
  return phone.page('videolive-index')
}

/** Waits until the video has played a little. It may have ended by then, as some are short. */
const hasBegun = (video: Locator) =>
  expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)

test.describe('viewers', () => {
  test.use({ account: viewer })

  test('like a video, comment on it and buy its goods, and the order is credited to the video', async ({
    phone,
    office,
    page,
  }) => {
    await openHome(phone)
    await phone.frame('videolive-index', 'videocategory0').locator('article').first().tap()
    const player = phone.page('video-details')
    // Other videos may be present but hidden, so this picks the one in view. A locator is resolved
    // anew at each use, so after the swipe the same constant means the next video.
    const screen = player.locator('section[aria-hidden=false]')
    await hasBegun(player.locator('video'))
    // The heading has to be read before the swipe, as it is the sole means here of telling the two
    // videos apart.
    const first = await screen.getByRole('heading').textContent()
    // The finger moves up by 250 pixels, which brings in the next video. The new heading is
    // awaited below, or else the like could go to the video that is leaving.
    await phone.swipe({ x: 150, y: 600 }, { x: 150, y: 350 })
    await expect(screen.getByRole('heading')).not.toHaveText(first!)
    await hasBegun(player.locator('video'))

    await screen.getByRole('button', { name: '点赞' }).tap()
    await expect(screen.getByRole('button', { name: '点赞' })).toHaveAttribute('aria-pressed', 'true')

    const comments = screen.getByRole('button', { name: '评论' })
    await comments.tap()
    const sheet = phone.frame('video-details', 'video-comment-alert')
    await expect(sheet.locator('li').first()).toBeVisible()
    // Unlike an expectation, count() doesn't wait. Without the check above it could return 0 while
    // the comments are still loading.
    const before = await sheet.locator('li').count()
    await sheet.getByPlaceholder('跟主播说点什么吧~').fill('颜色真好看')
    await sheet.getByRole('button', { name: '发送' }).tap()
    // A new comment is put at the top of the list.
    await expect(sheet.locator('li').first()).toContainText('颜色真好看')
    await sheet.getByRole('button', { name: '关闭' }).tap()
    // With 6 comments before, the button must now show 7, so the counter has to follow without a
    // reload of the video.
    await expect(comments).toContainText(String(before + 1))

    await screen.getByRole('button', { name: '领券购同款' }).tap()
    await player.getByRole('button', { name: '立即购买' }).first().tap()
    await phone.page('goods-details*').getByRole('button', { name: '购买省' }).tap()
    await (await chooseVariant(phone)).locator('footer button').last().tap()
    await phone.page('pay-mall').getByRole('button', { name: '支付订单' }).tap()
    // The payment prompt lies outside the windows of the app, hence page instead of phone.
    await page.getByRole('button', { name: '确认支付' }).tap()
    await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()
    // Two videos were on the screen. The latest call belongs to the second one, from which the
    // goods were bought, and the order must carry its id.
    const watched = office.calls.findLast(({ endpoint }) => endpoint === 'short_video/videoWatch')!
    // Taking the first element relies on ordersOf listing the newest order first.
    const [order] = ordersOf(office, userByMobile(office, viewer)!)
    expect(order).toMatchObject({ state: 'paid', live: { video: watched.fields.id } })
  })
})

test.describe('anchors', () => {
  test.use({ account: anchor })

  test('publish a video from the phone, which is listed after its review', async ({ phone, office, page }) => {
    const home = await openHome(phone)
    await home.getByRole('button', { name: '我要直播' }).tap()
    await phone.page('videolive-mycenter').getByRole('button', { name: '发布视频' }).tap()
    const chooser = phone.page('videolive-selectvideo')
    // Going on without a video must be refused with a notice and leave the chooser open, as the
    // test continues in it.
    await chooser.getByRole('button', { name: '下一步' }).tap()
    await expect(phone.toast()).toHaveText('请选择视频')
    await chooser.getByRole('button', { name: '上传视频' }).tap()
    // The pattern wants a digit right after 视频, which keeps out other buttons whose names begin
    // with the same word.
    await page
      .getByRole('button', { name: /^视频\d/ })
      .first()
      .tap()

    const form = phone.page('videolive-release-video')
    await form.getByPlaceholder('视频标题').fill('明前龙井到货了')
    await form.getByPlaceholder('视频简介').fill('头采的龙井，豆香很足。')
    await phone.rest()
    await form.getByRole('button', { name: '封面' }).tap()
    await page.getByText('从相册中选择').tap()
    await page.getByRole('button', { name: '照片' }).first().tap()
    // The album has to be gone before the cropping window is used.
    await expect(page.getByText('选择照片')).toHaveCount(0)
    await phone.page('image-tailor').getByRole('button', { name: '保存' }).tap()
    const cover = form.getByRole('button', { name: '封面' }).locator('img')
    // The image must be there before its size is read. The check below allows for rounding: 600 by
    // 799 pixels give about 0.751, which is close enough to 0.75.
    await expect(cover).toBeVisible()
    // Lists show covers in this shape.
    expect(await cover.evaluate((img: HTMLImageElement) => img.naturalWidth / img.naturalHeight)).toBeCloseTo(3 / 4)

    await form.getByRole('button', { name: '宝贝' }).tap()
    const picker = phone.frame('add-goods', 'videolive-addgoods-frame0')
    await picker.getByRole('checkbox').nth(1).tap()
    // Chosen goods pass through two windows: this one leads to a summary, and confirming there
    // returns them to the form.
    await phone.page('add-goods').getByRole('button', { name: '下一步' }).tap()
    await phone.page('verify-goods-frame').getByRole('button', { name: '确定' }).tap()
    await form.getByRole('button', { name: '标签' }).tap()
    await phone.page('videolive-cate').getByRole('button', { name: '美食' }).tap()
    await phone.page('videolive-cate').getByRole('button', { name: '确定' }).tap()
    await form.getByRole('button', { name: '发布' }).tap()

    const mine = phone.page('videolive-mylive').locator('article').first()
    await expect(mine).toContainText('明前龙井到货了')
    await expect(mine).toContainText('等待审核')
    // The review takes place on the clock of the office, so three minutes of it pass without real
    // waiting. The restart then makes the app load its lists afresh.
    office.advance(3 * 60_000)
    await phone.restart()

    await openHome(phone)
    const first = phone.frame('videolive-index', 'videocategory0').locator('article').first()
    await expect(first).toContainText('明前龙井到货了')
    await first.tap()
    // Being listed is not enough: the uploaded film must also play for those who open it.
    await hasBegun(phone.page('video-details').locator('video'))
  })
})
