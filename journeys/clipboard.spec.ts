import { settings } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

async function copyAndReturn(phone: Phone, text: string) {
  await phone.copyOutside(text)
  await phone.leave()
  await phone.comeBack()
}

test.beforeEach(async ({ office, page }) => {
  settings(office).release = { version: '9.0', url: '', content: '更快了' }
  settings(office).setting.base.goodsRecommend = '0'
  // The very first start has no popups.
  await page.addInitScript(() => window === top && localStorage.setItem('preference:homeLayerPrefs', 'true'))
})

test('the title of some goods, copied elsewhere, leads to them', async ({ phone, office }) => {
  const titles = phone.frame('root', 'home').locator('.goods-card h3')
  await expect(titles.nth(1)).toHaveText(/\S/)
  const [first, second] = (await titles.allTextContents()).map((title) => title.trim())
  const upgrade = phone.frame('root', 'layer-upgrade').getByText('残忍拒绝')
  await expect(upgrade).toBeVisible()

  // Popups of the home page wait for each other.
  await copyAndReturn(phone, first)
  const asked = () => office.calls.filter(({ endpoint }) => endpoint === 'taokouling/index').length
  await expect.poll(asked).toBe(1)
  await upgrade.tap()
  await phone.frame('root', 'layer-taobaokeys').getByText('查看宝贝').tap()
  await expect(phone.page('goods-details*').getByText(first).first()).toBeVisible()
  // It takes the text with it that led here, a moment later.
  await expect(phone.document.locator('iframe[data-frame="layer-taobaokeys"]')).toHaveCount(0)

  await copyAndReturn(phone, second)
  await expect(phone.frame('goods-details*', 'layer-taobaokeys').getByText(second)).toBeVisible()
  expect(asked()).toBe(2)
})
