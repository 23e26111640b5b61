/*
 * Covers what happens to goods after the share page has opened. Pictures are saved for Moments
 * while one of them fails, and a share text travels from one user to another who turns it into an
 * own one. Both journeys begin with the same steps to the share page and use the clipboard as the
 * link between pages, apps and users.
 */
import type { FrameLocator } from '@playwright/test'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'
import type { Phone } from './support/phone'

test.use({ account: '13800000001' })

/** Goes from the home page to the share page of the first goods. */
async function shareGoods(phone: Phone): Promise<FrameLocator> {
  const details = await openGoods(phone)
  await details.getByRole('button', { name: '分享赚' }).click()
  const page = phone.page('goods-share*')
  await page.getByText('左滑试试').tap()
  await expect(page.getByText('【复制打开手机淘宝】')).toBeVisible()
  return page
}

test('pictures for Moments are saved to the album, and a message counts those that failed', async ({ phone, page }) => {
  // Saving pictures to the album is slow.
  test.slow()
  const share = await shareGoods(phone)
  // Listing the checkboxes doesn't wait for them. It works because shareGoods has already waited
  // for the content of the page.
  const [poster, first, second] = await share.getByRole('checkbox').all()
  // The poster is ticked from the start, so two more clicks make the three pictures that the
  // progress counts.
  await expect(poster).toBeChecked()
  await first.click()
  await second.click()
  const lost = await share.locator('.tile img').nth(1).getAttribute('src')
  // One of the three downloads fails, which explains the message below: 2 pictures saved, 1
  // failed.
  await page.route(lost!, (route) => route.fulfill({ status: 404 }))

  // The first button with this name saves the pictures. The last one would post through the robot.
  await share.getByRole('button', { name: '朋友圈', exact: true }).first().click()
  const progress = phone.frame('goods-share*', 'pelDoloadingVux')
  await expect(progress.getByText('保存中(1/3)')).toBeVisible()
  await expect(progress.getByText('保存完成,1张失败')).toBeVisible({ timeout: 12_000 })
  const hint = phone.frame('goods-share*', 'confirm-two')
  await expect(hint.getByText('2张图片已保存至相册，1张失败')).toBeVisible()
  expect(await phone.clipboard()).toContain('【复制打开手机淘宝】')
  await hint.getByText('打开微信', { exact: true }).click()
  // Opening the other app appears on the page as the scheme it was called with.
  await expect(page.getByText('weixin://')).toBeVisible()
})

test('a user converts the share text of another user, and shares the new one', async ({ phone, page }) => {
  const code = /￥\w{11}￥/
  const share = await shareGoods(phone)
  await share.getByRole('button', { name: '复制文案' }).click()
  await expect.poll(() => phone.clipboard()).toMatch(code)
  // Keeps the first user's code, to tell it from the new one later.
  const [theirs] = code.exec(await phone.clipboard())!

  await phone.loginAs('13800000003')
  await phone.started()
  // Nothing is typed into the tool, so the text to convert has to come from the clipboard that the
  // first user has filled.
  await phone.open('zhuan-lian', 'goods/zhuan-lian-tool', { iszhuan: true })
  const tool = phone.page('zhuan-lian')
  await tool.getByText('一键转化为我的连接').click()
  await expect(tool.getByText('分享赚￥')).toBeVisible()
  await tool.getByText('一键复制').click()
  // The old text matches the pattern, too. Waiting until the old code is gone comes first, as the
  // check below could otherwise pass with the text that was there before.
  await expect.poll(() => phone.clipboard()).not.toContain(theirs)
  expect(await phone.clipboard()).toMatch(code)

  await tool.getByText('分享好友').tap()
  const panel = phone.frame('zhuan-lian', 'layer-share')
  await panel.getByText('微信好友').tap()
  await page.getByText('让分享失败').tap()
  await expect(phone.toast().getByText('分享失败')).toBeVisible()
  // The panel stays open after a failure, so the user can try again without leaving it.
  await panel.getByText('微信好友').tap()
  // The user may take a while before sending the message.
  await page.waitForTimeout(1500)
  await page.getByRole('button', { name: '发送' }).tap()
  await expect(phone.toast().getByText('分享成功')).toBeVisible()
  // Unlike the failure, a successful sharing closes the panel.
  await expect(page.locator('iframe[data-frame="layer-share"]')).toHaveCount(0)
})
