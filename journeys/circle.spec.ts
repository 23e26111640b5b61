/*
 * Follows agents through the circle of posts: saving and sharing, collecting, searching, and
 * buying goods from a post. The tests reach it through `openCircle`, which waits for the app to
 * start, taps the tab and returns the frame of the first list. Tabs, popups and progress messages
 * are frames within a window, whereas details, search and the collection are windows of their own
 * that `phone.back` closes. The last group uses an account that has to authorise Taobao first.
 */
import type { FrameLocator, Page } from '@playwright/test'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const card = '.post-card'

async function openCircle(phone: Phone): Promise<FrameLocator> {
  await phone.started()
  await phone.page('root').getByText('发圈', { exact: true }).tap()
  return phone.frame('root', 'circle-new-frame0')
}

/** Leaves one picture in each post, because saving pictures to the album is slow. */
const withOnePicture = (page: Page) =>
  page.route('**/*friend_circle_new/index*', async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    // `splice(1)` removes everything from the second picture on, so three pictures become one.
    // Replies without a list and posts without pictures pass through unchanged.
    for (const post of reply.data.data ?? []) post.goods_image?.splice(1)
    await route.fulfill({ response, json: reply })
  })

test.describe('an agent', () => {
  test.use({ account: '13800000001' })

  test('saves the pictures of a post, copies its text with a link, and opens WeChat for Moments', async ({
    phone,
    page,
  }) => {
    // Triples the time limit of this test, as it scrolls for a post and then saves pictures twice
    // over.
    test.slow()
    await withOnePicture(page)
    const circle = await openCircle(phone)
    const post = circle.locator(card, { hasText: '优惠链接' }).first()
    // A suitable post may be several pages down. Each attempt scrolls a further 3000 pixels and
    // looks again, until the list contains one.
    await expect(async () => {
      await circle.locator('body').evaluate(() => scrollBy(0, 3000))
      expect(await post.count()).toBe(1)
    }).toPass()

    await post.getByRole('button', { name: '保存图片' }).tap()
    const progress = phone.frame('root', 'pelDoloadingVux')
    await expect(progress.getByText('保存中(1/2)')).toBeVisible()
    await expect(post.getByText('优惠链接：[http')).toBeVisible()
    // The link must be the last line of the copied text, in brackets, with nothing after it.
    expect(await phone.clipboard()).toMatch(/\n优惠链接：\[http\S+\]$/)
    await expect(progress.getByText('保存完成!')).toBeVisible()
    // The progress frame has to be gone before the next tap, which it could otherwise catch.
    await expect(progress.locator('body')).toHaveCount(0)

    // The name of this button is followed by a number, so the pattern asks for a digit instead of
    // an exact text.
    await post.getByRole('button', { name: /^分享\d/ }).tap()
    await phone.frame('root', 'layer-share').getByText('微信朋友圈').tap()
    await phone.frame('root', 'confirm-two').getByText('打开微信', { exact: true }).tap({ timeout: 20_000 })
    await expect(page.getByText('weixin://')).toBeVisible()
  })

  test('opens the goods of a post, adds the post to the collection, and removes it there', async ({ phone }) => {
    const circle = await openCircle(phone)
    const post = circle.locator(card).first()
    await post.locator('.goods').tap()
    await expect(phone.page('goods-details*').getByText('精品推荐')).toBeVisible()
    await phone.back()
    // The match is exact because `已种草`, the label after the tap, contains `种草` as well.
    await post.getByRole('button', { name: '种草', exact: true }).tap()
    await expect(post.getByRole('button', { name: '已种草' })).toBeVisible()

    await phone.page('root').getByRole('button', { name: '收藏' }).tap()
    const mine = phone.page('circle-new-collection').locator(card)
    // Tapping needs exactly one matching button, so the collection must hold just the post that
    // was added above.
    await mine.getByRole('button', { name: '已种草' }).tap()
    // The post stays in the collection with its button switched back, and doesn't vanish at once.
    await expect(mine.getByRole('button', { name: '种草', exact: true })).toBeVisible()
    await phone.back()
    // The circle was open underneath all the time, so it must take over the change without being
    // loaded again by the test.
    await expect(post.getByRole('button', { name: '种草', exact: true })).toBeVisible()
  })

  test('searches posts, and opens the older circle and the business school in the personal centre', async ({
    phone,
  }) => {
    await openCircle(phone)
    await phone.page('root').getByRole('button', { name: '搜索' }).tap()
    const search = phone.page('circle-new-search')
    await search.getByRole('searchbox').fill('猫砂')
    await search.getByRole('searchbox').press('Enter')
    await expect(search.locator(card).first()).toContainText('猫砂')
    await phone.back()
    await phone.page('root').getByRole('button', { name: '搜索' }).tap()
    // The search page is opened a second time to see that it offers the former search term as a
    // button.
    await expect(search.getByRole('button', { name: '猫砂' })).toBeVisible()
    await phone.back()

    await phone.page('root').getByText('我的', { exact: true }).tap()
    await phone.frame('root', 'user').getByText('宣传素材').tap()
    const posts = phone.frame('circle', 'circle-frame1').locator(card)
    await posts.getByRole('button', { name: '复制评论' }).first().tap()
    await expect(phone.toast()).toHaveText('复制推荐语成功')
    expect(await phone.clipboard()).not.toContain('淘口令｝')
    await phone.page('circle').getByText('商学院').tap()
    await phone.frame('circle', 'businessSchool-win3').locator('article').first().tap()
    await expect(phone.page('school-detial').getByText('发布于')).toBeVisible()
  })
})

test.describe('a new agent', () => {
  test.use({ account: '13800000003', settings: { login: 'agreed' } })

  test('has to authorise Taobao before buying goods of a post about cheap goods', async ({ phone }) => {
    // The login is still under way when the app starts. The stored user shows that it is complete,
    // and without it the circle could open for a guest.
    await phone.document.waitForFunction(() => localStorage.getItem('app:USER'))
    await openCircle(phone)
    await phone.page('root').getByText('实时线报').tap()
    const buy = phone.frame('root', 'circle-new-frame2').getByText('去购买').first()
    await buy.tap()
    await phone.frame('root', 'layer-tao-bao-auth').getByText('去淘宝授权').tap()
    const taobao = phone.frame('alibaichuan-win', 'pelDoalibaichuan-frameVux').frameLocator('iframe')
    await taobao.getByText('同意授权').tap()
    // The window for the authorisation must have closed by itself, or it would cover the button
    // that is tapped next.
    await expect.poll(() => phone.windows()).toEqual(['root'])

    await buy.tap()
    // The popup is on screen only briefly, so it is enough that it exists. Waiting for it to be
    // visible could miss it.
    await expect(phone.frame('root', 'layer-gotaobao').getByText('正在跳转淘宝')).toBeAttached()
    await phone.document.getByRole('button', { name: '立即购买' }).tap()
    await expect(phone.toast()).toContainText('订单已提交')
  })
})
