import { expect, test } from './support/app'
import { useBarePages } from './support/bare-pages'

/* Views of the phone and of partners within a page. */

test.beforeEach(({ page }) => useBarePages(page))

test('a view with an outside web page reports each address, and goes back as far as the first page', async ({
  phone,
}) => {
  await phone.open('web', 'user/document')
  const page = phone.page('web').locator('html')
  await page.evaluate(() => {
    const view = window.host.device.browser.open(document.body, '/partners/shop/activity/20150318020002192', {
      page: ({ title, address }) => window.heard.push([title, new URL(address).pathname]),
    })
    window.goBack = view.back
    window.host.removeLaunchView(0)
  })
  const shown = phone.page('web').locator('iframe').contentFrame()
  await shown.getByRole('link').first().click()
  await expect(shown.getByRole('button', { name: '立即购买' })).toBeVisible()
  await expect.poll(() => page.evaluate(() => window.heard.length)).toBe(2)

  expect(await page.evaluate(() => window.goBack())).toBe(true)
  await expect(shown.getByRole('link').nth(1)).toBeVisible()
  expect(await page.evaluate(() => window.goBack())).toBe(false)

  const pages = await page.evaluate(() => window.heard as [string, string][])
  expect(pages).toHaveLength(3)
  expect(pages[0]).toEqual(pages[2])
  expect(pages[1][1]).toMatch(/^\/partners\/shop\/tb\//)
})

test('the screen is in landscape only while the page in front asks for it', async ({ phone }) => {
  await phone.open('film', 'user/document')
  const page = phone.page('film').locator('html')
  const isWide = () => page.evaluate(() => innerWidth > innerHeight)
  await page.evaluate(() => window.host.setScreen({ orientation: 'landscape' }))
  await expect.poll(isWide).toBe(true)

  await phone.open('above', 'user/document')
  await expect.poll(isWide).toBe(false)
  await phone.back()
  await expect.poll(isWide).toBe(true)
  await phone.back()
  await expect
    .poll(() =>
      phone
        .page('root')
        .locator('html')
        .evaluate(() => innerWidth),
    )
    .toBe(390)
})

test('a picture is cut to the box', async ({ phone }) => {
  await phone.open('clip', 'user/document')
  const size = await phone
    .page('clip')
    .locator('html')
    .evaluate(async () => {
      const { files, clipper } = window.host.device
      const wide = new OffscreenCanvas(600, 200)
      wide.getContext('2d')
      files.write('cache/wide.png', await wide.convertToBlob())
      const clipping = clipper.open(document.body, { path: 'cache/wide.png', box: { width: 300, height: 150 } })
      await document.querySelector('img')!.decode()
      if (!(await clipping.save('image/cut.jpg'))) return 'not saved'
      const { width, height } = await createImageBitmap(files.blob('image/cut.jpg')!)
      return `${width} × ${height}`
    })
  expect(size).toBe('400 × 200')
})

test('an advert is shown in its page until it is closed, and there may be none', async ({ phone }) => {
  const page = phone.page('root')
  const load = () =>
    page.locator('html').evaluate(async () => {
      const { adverts } = window.host.partners
      const id = await adverts.loadNative({ placement: 'wide', width: 180, height: 100 })
      if (id) adverts.showNative(id, document.body)
      return id
    })
  const id = await load()
  await expect(page.locator('iframe').contentFrame().getByText('顺路快送')).toBeVisible()
  await page.locator('html').evaluate((_, id) => window.host.partners.adverts.closeNative(id!), id)
  await expect(page.locator('iframe')).toHaveCount(0)

  await phone.settings({ advert: 'missing' })
  expect(await load()).toBeUndefined()
})
