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
