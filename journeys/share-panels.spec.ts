/*
 * Follows pictures and texts from a page to the panel that shares or saves them. The journeys
 * cover goods of the mall, the poster of a campaign and the text with a purchase code. Outcomes
 * such as a failed sharing, a missing app or a lost picture are brought about on purpose, to see
 * what the user is told. The last journey opens the same panel twice, to see that a choice is
 * remembered.
 */
import type { FrameLocator } from '@playwright/test'
import { openingGoods } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'
import type { Phone } from './support/phone'

test.use({ account: '13800000001' })

/** Opens the share page for goods of the mall, as page designs do. */
async function shareMallGoods(phone: Phone): Promise<FrameLocator> {
  await phone.started()
  const param = { id: openingGoods.Z[0].id, type: 'mall', commission: 5.6 }
  await phone.open('goods-share', 'o2o-mall/goods-share', param)
  return phone.page('goods-share')
}

test('goods of the mall are shared with the chosen pictures, in the chosen order', async ({ phone, page }) => {
  const share = await shareMallGoods(phone)
  await expect(share.getByText(/有人购买，预计您赚取 ￥[\d.]+元/)).toBeVisible()

  const ticks = share.getByRole('checkbox')
  // The ticks are numbered in the order of choosing. The taps give [2], then [2, 0], then [0] as
  // the second tap on 2 removes it, and at last [0, 2]. So picture 0 has number 1 and picture 2
  // has number 2.
  for (const index of [2, 0, 2, 2]) await ticks.nth(index).tap()
  await expect(ticks.nth(0)).toHaveText('1')
  await expect(ticks.nth(2)).toHaveText('2')

  await share.getByText('分享商品图片').tap()
  const panel = phone.frame('goods-share', 'layer-share')
  await expect(panel.locator('.preview img')).toHaveCount(3)
  await panel.getByText('微信好友').tap()
  // The app that receives the pictures must get as many as the preview has shown.
  await expect(page.locator('.pictures img')).toHaveCount(3)
  await page.getByText('让分享失败').tap()
  await expect(phone.toast().getByText('分享失败')).toBeVisible()
  // The text is on the clipboard although sharing the pictures has failed.
  expect(await phone.clipboard()).toMatch(/【邀请码】\w{6}/)
})

test('chosen pictures are saved, and a message counts those that failed', async ({ phone, page }) => {
  // Saving pictures to the album is slow.
  test.slow()
  const share = await shareMallGoods(phone)
  await share.getByRole('checkbox').first().tap()
  const lost = await share.locator('.tile img').nth(1).getAttribute('src')
  // The picture is already visible in the page. Blocking its address now makes the later download
  // fail.
  await page.route(lost!, (route) => route.fulfill({ status: 404 }))
  await share.getByText('保存已选图片').tap()
  const progress = phone.frame('goods-share', 'pelDoloadingVux')
  await expect(progress.getByText('保存完成,1张失败')).toBeVisible({ timeout: 15_000 })
  // Nobody closes the progress popup, so it has to disappear by itself.
  await expect(page.locator('iframe[data-frame="pelDoloadingVux"]')).toHaveCount(0)
})

test('the poster of a campaign is shared with a friend', async ({ phone, page }) => {
  await phone.started()
  await phone.open('sale', 'index/custom', { id: 'sale', title: '囤货节' })
  await phone.page('sale').getByText('分享海报').tap()
  const popup = phone.frame('sale', 'layer-share')
  await expect(popup.getByRole('img', { name: '海报' })).toBeVisible()

  // Without the app, the tap must end in a message and leave the popup open, as the next step uses
  // it for another app.
  await page.evaluate(() => void (window.phone.settings.apps.wechat = false))
  await popup.getByText('微信好友').tap()
  await expect(phone.toast()).toHaveText('未安装微信客户端')
  await popup.getByText('QQ好友').tap()
  await page.getByRole('button', { name: '发送' }).tap()
  await expect(phone.toast().getByText('分享成功')).toBeVisible()
  await popup.getByRole('button', { name: '关闭' }).tap()
  await expect(page.locator('iframe[data-frame="layer-share"]')).toHaveCount(0)
})

test('a part that the user leaves out of a share text is also left out the next time', async ({ phone }) => {
  await openGoods(phone)
  // The name of the topmost window ends with the id of the goods: 'goods-details123' gives '123'.
  const goodsid = (await phone.windows()).at(-1)!.replace('goods-details', '')
  // A different window name gives a new page, so the second one can't simply keep the switches of
  // the first.
  const open = (name: string) => phone.open(name, 'layer/taokeys-comfirm', { goodsid })
  await open('first')
  const first = phone.page('first')
  await first.getByText('一键复制').tap()
  // The class [^] also matches line breaks, so the pattern spans the whole text from its first
  // words to its last.
  await expect.poll(() => phone.clipboard()).toMatch(/^【长按复制】[^]+￥\w{11}￥[^]+打开手机淘宝查看$/)
  await first.getByRole('switch', { name: '淘口令' }).tap()
  await first.getByText('一键复制').tap()
  await expect.poll(() => phone.clipboard()).not.toMatch(/长按复制|￥\w{11}￥/)

  await open('second')
  await expect(phone.page('second').getByRole('switch', { name: '淘口令' })).not.toBeChecked()
  // The other switch is still on, so just the part that was left out is remembered.
  await expect(phone.page('second').getByRole('switch', { name: '下单链接' })).toBeChecked()
})
