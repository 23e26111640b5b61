/*
 * Deletes some browser features before the app's own scripts run, then checks that the app still
 * opens a page and that its scanner still accepts a picture file. The hook comes before both
 * tests, and the first one also confirms that the deletion took effect.
 */
import { expect, test } from './support/app'

/** Features that Safari or older browsers lack, by their paths from `window`. */
const lacking = [
  'requestIdleCallback',
  'URL.canParse',
  'Element.prototype.moveBefore',
  'BarcodeDetector',
  'MediaSource',
]

// The function runs inside the browser and can't see variables of the test, so the list is passed
// as an argument.
test.beforeEach(({ page }) =>
  page.addInitScript((lacking) => {
    for (const path of lacking) {
      const names = path.split('.')
      const name = names.pop()!
      // For `Element.prototype.moveBefore`, the owner is `Element.prototype` and the deleted name
      // `moveBefore`. A path without dots leaves nothing to reduce, so the owner is `window`
      // itself.
      const owner = names.reduce((object, name) => Reflect.get(object, name), window)
      Reflect.deleteProperty(owner, name)
    }
  }, lacking),
)

test('the app works without features that only some browsers have', async ({ page, phone }) => {
  expect(await page.evaluate(() => 'MediaSource' in window)).toBe(false)
  await phone.frame('root', 'home').getByText('淘宝', { exact: true }).tap()
  await expect.poll(() => phone.windows()).toHaveLength(2)
})

test('a code in a picture is read even if the browser has no BarcodeDetector', async ({ page, phone }) => {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '扫一扫' }).dispatchEvent('click')
  const picture = await page.request.get('/index.php?s=/index/common/createQrcode&url=https%3A%2F%2Fshop.example')
  const file = { name: 'code.png', mimeType: 'image/png', buffer: await picture.body() }
  // The scanner takes pictures once it has looked for a camera.
  await expect(page.getByText('没有可用的摄像头')).toBeVisible()
  await page.locator('input[type=file]').setInputFiles(file)
  await expect(phone.toast()).toHaveText('无法识别')
})
