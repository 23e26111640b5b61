import { expect, test } from './support/app'

/** What Safari and older browsers lack; by where it is in the window. */
const lacking = [
  'requestIdleCallback',
  'URL.canParse',
  'Element.prototype.moveBefore',
  'BarcodeDetector',
  'MediaSource',
]

test.beforeEach(({ page }) =>
  page.addInitScript((lacking) => {
    for (const path of lacking) {
      const names = path.split('.')
      const name = names.pop()!
      const owner = names.reduce((object, name) => Reflect.get(object, name), window)
      Reflect.deleteProperty(owner, name)
    }
  }, lacking),
)

test('the app does without what only some browsers have', async ({ page, phone }) => {
  expect(await page.evaluate(() => 'MediaSource' in window)).toBe(false)
  await phone.frame('root', 'home').getByText('淘宝', { exact: true }).tap()
  await expect.poll(() => phone.windows()).toHaveLength(2)
})

test('a code in a picture is read where the browser has no reader of its own', async ({ page, phone }) => {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '扫一扫' }).dispatchEvent('click')
  const picture = await page.request.get('/index.php?s=/index/common/createQrcode&url=https%3A%2F%2Fshop.example')
  const file = { name: 'code.png', mimeType: 'image/png', buffer: await picture.body() }
  // The reader is there as soon as the phone has looked for a camera.
  await expect(page.getByText('没有可用的摄像头')).toBeVisible()
  await page.locator('input[type=file]').setInputFiles(file)
  await expect(phone.toast()).toHaveText('无法识别')
})
