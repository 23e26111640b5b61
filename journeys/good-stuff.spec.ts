import { expect, test } from './support/app'

test.use({ account: '13800000004' })

test('recommended goods are presented message by message, with a video and pictures to save', async ({
  phone,
  office,
}) => {
  await phone.started()
  // The page works without the messages about other buyers.
  office.faults.lose('goods_details/fictitiousCoupon')
  await phone.frame('root', 'home').getByText('好货优选').tap()
  const list = phone.frame('good-stuff', 'good-stuff-frame0')
  await list.locator('article').filter({ hasText: '元券' }).first().tap()

  const details = phone.page('good-stuff-details')
  await details.getByRole('button', { name: '关闭视频' }).tap()
  await details.getByRole('button', { name: '播放视频' }).tap()
  await expect(phone.page('video-player').locator('video')).toHaveAttribute('src', /\.webm$/)
  await phone.back()

  await details.getByRole('button', { name: '素材' }).tap()
  await expect(phone.frame('good-stuff-details', 'pelDoloadingVux').getByText('保存中(1/')).toBeVisible()

  // After the user has scrolled up, at most one more message is added.
  const messages = details.locator('li')
  const hidden = () => details.locator('html').evaluate((page) => page.scrollHeight - page.clientHeight)
  await expect.poll(hidden).toBeGreaterThan(100)
  await details.locator('body').evaluate(() => scrollTo(0, 0))
  const count = await messages.count()
  await phone.document.waitForTimeout(4500)
  expect(await messages.count()).toBeLessThanOrEqual(count + 1)

  const heart = details.getByRole('button', { name: '收藏' })
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  await details.getByRole('button', { name: '购买' }).tap()
  await phone.page('goods-details*').getByRole('button', { name: '收藏' }).tap()
  await expect(phone.toast()).toHaveText('收藏成功')
  await phone.back()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
})

test('the user opens and shares goods from the video guide', async ({ phone }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('视频导购').tap()
  const goods = phone.page('buy-video').locator('article').filter({ hasText: '元券' }).first()
  await goods.getByRole('button', { name: '分享' }).tap()
  await expect(phone.page('goods-share*').getByText('商品分享')).toBeVisible()
  await expect.poll(() => phone.windows()).toHaveLength(3)
  await phone.back()
  await goods.getByRole('heading').tap()
  await expect(phone.page('goods-details*').getByRole('button', { name: '收藏' })).toBeVisible()
})
