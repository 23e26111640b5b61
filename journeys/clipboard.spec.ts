/*
 * Copies titles of goods as if in another app, returns to the app, and checks which popups appear
 * and how often the server is asked about a title. The helpers build on each other:
 * `copyAndReturn` fills the clipboard and then calls `leaveAndReturn`, which alone repeats a
 * return with the clipboard as it is. The titles come from the home page, so they belong to goods
 * that the server knows. Before each test a newer release is announced, which makes the update
 * popup compete with the one for the title.
 */
import { release } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'
import type { Phone } from './support/phone'

async function leaveAndReturn(phone: Phone) {
  await phone.leave()
  await phone.comeBack()
}

async function copyAndReturn(phone: Phone, text: string) {
  await phone.copyOutside(text)
  await leaveAndReturn(phone)
}

async function titlesAtHome(phone: Phone) {
  const titles = phone.frame('root', 'home').locator('.goods-card h3')
  // Both tests need two titles. Once the second one has text, the first two cards are no longer
  // placeholders.
  await expect(titles.nth(1)).toHaveText(/\S/)
  return (await titles.allTextContents()).map((title) => title.trim())
}

test.beforeEach(async ({ office, page }) => {
  // This changes the state of the server, so it has to happen before the app starts and asks for
  // the release.
  Object.assign(release(office), { version: '9.0', content: '更快了' })
  // Popups only open from the second start on. This key marks the first one as done.
  await page.addInitScript(() => window === top && localStorage.setItem('preference:homeLayerPrefs', 'true'))
})

test('a title of goods that was copied in another app opens these goods', async ({ phone, office }) => {
  const [first, second] = await titlesAtHome(phone)
  const upgrade = phone.frame('root', 'layer-upgrade').getByText('残忍拒绝')
  await expect(upgrade).toBeVisible()

  // The popup for the copied title waits until the popup for the update is closed.
  await copyAndReturn(phone, first)
  const asked = () => office.calls.filter(({ endpoint }) => endpoint === 'taokouling/index').length
  // The server is asked at once, although the popup has to wait. Closing the update popup
  // afterwards then reveals the answer.
  await expect.poll(asked).toBe(1)
  await upgrade.tap()
  const look = phone.frame('root', 'layer-taobaokeys').getByText('查看宝贝')
  await expect(look).toBeVisible()
  // Returning with the same title still on the clipboard must neither close the popup nor ask
  // again. The count of 2 further down would be 3 otherwise.
  await leaveAndReturn(phone)
  await look.tap()
  await expect(phone.page('goods-details*').getByText(first).first()).toBeVisible()
  // The popup closes a moment later, and empties the clipboard. The next title has to be copied after that.
  await expect(phone.document.locator('iframe[data-frame="layer-taobaokeys"]')).toHaveCount(0)

  await copyAndReturn(phone, second)
  const offer = phone.frame('goods-details*', 'layer-taobaokeys')
  await expect(offer.getByText(second)).toBeVisible()
  expect(asked()).toBe(2)
  // The other popups of the home page wait until the user returns to it.
  await expect(phone.document.locator('iframe[data-window=root][data-frame^=layer]')).toHaveCount(0)

  await offer.getByRole('button', { name: '关闭' }).tap()
  // Closing the popup empties the clipboard. That is why the same title, copied once more, counts
  // as new and is offered again.
  await expect.poll(() => phone.clipboard()).toBe('')
  await copyAndReturn(phone, second)
  await expect(offer.getByText(second)).toBeVisible()
})

test.describe('with an account', () => {
  test.use({ account: '13800000001' })

  test('goods of a copied title replace the share page, and are offered only once', async ({ phone, office }) => {
    const [first, second] = await titlesAtHome(phone)
    await phone.frame('root', 'layer-upgrade').getByText('残忍拒绝').tap()
    await phone.frame('root', 'layer-goods-tui').getByRole('button', { name: '关闭' }).tap()
    // Popups that are still open would hold back the one for the copied title, so all of them must
    // be gone first.
    await expect(phone.document.locator('iframe[data-frame^=layer]')).toHaveCount(0)
    await (await openGoods(phone)).getByRole('button', { name: '分享赚' }).click()
    await expect(phone.page('goods-share').getByText('左滑试试')).toBeVisible()
    await copyAndReturn(phone, second)
    await phone.frame('goods-share', 'layer-taobaokeys').getByText('查看宝贝').tap()
    await expect.poll(() => phone.windows()).not.toContain('goods-share')
    // The second title has been dealt with, so this return must cause no call. If it did, the list
    // below would begin with the second title twice.
    await leaveAndReturn(phone)
    await copyAndReturn(phone, first)
    const asked = () =>
      office.calls.flatMap(({ endpoint, fields }) => (endpoint === 'taokouling/index' ? fields.content : []))
    // The app sends titles in encoded form, so the expected ones are encoded too. Their order is
    // that in which they were copied.
    await expect.poll(asked).toEqual([second, first].map(encodeURIComponent))
  })
})
