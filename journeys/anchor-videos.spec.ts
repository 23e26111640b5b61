import type { Locator } from '@playwright/test'
import { ordersOf, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { chooseVariant } from './support/buying'

const viewer = '13800000004'

const isPlaying = (video: Locator) =>
  expect.poll(() => video.evaluate((video: HTMLVideoElement) => !video.paused && video.currentTime)).toBeGreaterThan(0)

test.describe('viewers', () => {
  test.use({ account: viewer })

  test('a video is liked, talked about and bought from, and its anchor gets the credit', async ({
    phone,
    office,
    page,
  }) => {
    await phone.started()
    await phone.open('video-details', 'pelDovideoliveVux/pelDovideo-detailsVux')
    const player = phone.page('video-details')
    const screen = player.locator('section[aria-hidden=false]')
    await isPlaying(player.locator('video'))
    const first = await screen.getByRole('heading').textContent()
    await phone.swipe({ x: 150, y: 600 }, { x: 150, y: 350 })
    await expect(screen.getByRole('heading')).not.toHaveText(first!)
    await isPlaying(player.locator('video'))

    await screen.getByRole('button', { name: '点赞' }).tap()
    await expect(screen.getByRole('button', { name: '点赞' })).toHaveAttribute('aria-pressed', 'true')

    const comments = screen.getByRole('button', { name: '评论' })
    await comments.tap()
    const sheet = phone.frame('video-details', 'video-comment-alert')
    await expect(sheet.getByRole('listitem').first()).toBeVisible()
    const before = await sheet.getByRole('listitem').count()
    await sheet.getByPlaceholder('跟主播说点什么吧~').fill('颜色真好看')
    await sheet.getByRole('button', { name: '发送' }).tap()
    await expect(sheet.getByRole('listitem').first()).toContainText('颜色真好看')
    await sheet.getByRole('button', { name: '关闭' }).tap()
    await expect(comments).toContainText(String(before + 1))

    await screen.getByRole('button', { name: '领券购同款' }).tap()
    await player.getByRole('button', { name: '立即购买' }).first().tap()
    await phone.page('goods-details*').getByRole('button', { name: '购买省' }).tap()
    await (await chooseVariant(phone)).locator('footer button').last().tap()
    await phone.page('pay-mall').getByRole('button', { name: '支付订单' }).tap()
    await page.getByRole('button', { name: '确认支付' }).tap()
    await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()
    const watched = office.calls.findLast(({ endpoint }) => endpoint === 'short_video/videoWatch')!
    const [order] = ordersOf(office, userByMobile(office, viewer)!)
    expect(order).toMatchObject({ state: 'paid', live: { video: watched.fields.id } })
  })
})
