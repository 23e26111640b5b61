import { expect, test } from './support/app'
import { openGoods } from './support/goods'

test('a picture in full size can be saved, and closes with the back key', async ({ phone }) => {
  const details = await openGoods(phone)
  await details.locator('.swiper').first().tap()

  const viewer = phone.frame('goods-details*', 'frame-openImage-top')
  await viewer.getByText('保存图片').tap()
  await expect(phone.toast()).toHaveText('下载图片成功')
  await phone.back()
  await expect(viewer.getByText('保存图片')).toHaveCount(0)
  expect(await phone.windows()).toEqual(['root', expect.stringContaining('goods-details')])
})

test('a tap on a picture in full size closes it, and touches nothing below', async ({ phone }) => {
  const details = await openGoods(phone)
  await details.locator('.swiper').first().tap()
  const viewer = phone.frame('goods-details*', 'frame-openImage-top')
  await expect(viewer.getByText('保存图片')).toBeVisible()
  // The user looks at the picture first. The app ignores quicker taps.
  await phone.document.waitForTimeout(600)
  // Below this point the goods page has a picture that opens the viewer.
  await phone.tapAt({ x: 195, y: 200 })
  await expect(viewer.getByText('保存图片')).toHaveCount(0)
  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root'])
})
