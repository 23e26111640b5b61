import { designOf, editDesign, iconAddress, release, welcome, type Office } from '../backoffice/index.ts'
import type { Settings } from '../src/engine/device/settings'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const designCalls = (office: Office) =>
  office.calls.splice(0).flatMap(({ endpoint, fields }) => (endpoint.endsWith('getCustomPageModel') ? fields.id : []))

const popups = (phone: Phone) => phone.document.locator('iframe[data-frame^="layer-"]')
const home = (phone: Phone) => phone.frame('root', 'home').getByText('淘宝', { exact: true })

test.describe('a new phone', () => {
  test.use({ firstRun: true })

  test.beforeEach(({ office }) => {
    const [[guide], [header, ...modules]] = ['guide', 'home'].map((name) => structuredClone(designOf(office, name)!))
    Object.assign(guide.private!, { show: '1', image: iconAddress('rocket') })
    editDesign(office, 'guide', [guide])
    Object.assign(header.private!, { headerCate: '0' })
    editDesign(office, 'home', [header, ...modules])
    Object.assign(release(office), { version: '9.0', content: '更快了' })
  })

  const dots = (phone: Phone) => phone.frame('welcome', 'pelDostepVux').getByRole('button')

  /** Swipes to the last picture of the guide. */
  async function lastPicture(phone: Phone) {
    for (let picture = 1; picture < 4; picture++) {
      await phone.swipe({ x: 340, y: 500 }, { x: 40, y: 500 })
      await expect(dots(phone).nth(picture)).toHaveAttribute('aria-current', 'true')
    }
    const last = phone.frame('welcome', 'pelDoindex-frame-w4Vux').locator('img')
    await expect(last).toBeInViewport({ ratio: 1 })
    return last
  }

  test('asks for consent at the end of the guide if the popup could not be loaded before', async ({
    context,
    phone,
  }) => {
    const code = '**/code/user-privacy-*'
    await context.route(code, (route) => route.abort())
    await expect(phone.toast()).toHaveText('当前无网络，请稍后重试')
    const last = await lastPicture(phone)
    await context.unroute(code)
    await last.tap()
    const consent = phone.frame('welcome', 'layer-user-privacy')
    await consent.getByRole('checkbox').check()
    await consent.getByRole('button', { name: '同意', exact: true }).tap()
    await expect(popups(phone)).toHaveCount(0)
    await last.tap()
    await expect.poll(() => phone.windows()).toEqual(['root'])
  })

  test('shows a guide that works with the keyboard, too', async ({ phone }) => {
    const consent = phone.frame('welcome', 'layer-user-privacy')
    await consent.getByRole('checkbox').press('Space')
    await consent.getByRole('button', { name: '同意', exact: true }).press('Enter')
    await expect(popups(phone)).toHaveCount(0)
    await dots(phone).last().press('Enter')
    await phone.frame('welcome', 'pelDoindex-frame-w4Vux').getByRole('link', { name: '立即体验' }).press('Enter')
    await expect.poll(() => phone.windows()).toEqual(['root'])
  })

  test('asks for consent, and shows popups from the second start on', async ({ office, page, phone }) => {
    const consent = phone.frame('welcome', 'layer-user-privacy')
    await consent.getByRole('button', { name: '同意', exact: true }).tap()
    await expect(phone.toast()).toHaveText('请勾选同意协议')
    await consent.getByRole('checkbox').check()
    await consent.getByRole('button', { name: '同意', exact: true }).tap()
    await expect(popups(phone)).toHaveCount(0)
    await (await lastPicture(phone)).tap()
    await expect(home(phone)).toBeVisible()
    await page.getByRole('button', { name: '允许', exact: true }).tap()
    expect(await phone.windows()).toEqual(['root'])

    // The second start draws the home page with the stored design. The popups open after that.
    designCalls(office)
    await phone.restart()
    await expect(phone.frame('root', 'layer-upgrade').getByText('更快了')).toBeVisible()
    expect(designCalls(office)).toEqual([])

    // The home page is drawn with the stored design first, and then with the new one.
    editDesign(office, 'home', designOf(office, 'home')!.toSpliced(1, 1))
    await phone.restart()
    await phone.frame('root', 'welcomeAdPage').getByText('跳过').tap()
    await expect(home(phone)).toBeVisible()
    expect(designCalls(office)).toEqual(['home'])
  })
})

test.describe('a new phone without a connection', () => {
  test.use({ firstRun: true, settings: { connection: 'none' } })

  test('shows only a notice, and the guide once there is a connection', async ({ phone }) => {
    await phone.page('nowifi').getByText('刷新页面').tap()
    await expect(phone.toast()).toHaveText('当前无网络，稍后重试')
    expect(await phone.windows()).toEqual(['root', 'nowifi'])

    await phone.back()
    await expect(phone.toast()).toHaveText('再按一次退出小鹿返利')
    await phone.back()
    expect(await phone.windows()).toEqual([])

    await phone.settings({ connection: 'wifi' })
    await phone.comeBack()
    await expect.poll(() => phone.windows()).toEqual(['root', 'welcome'])
  })
})

test.describe('a user who comes back', () => {
  test.use({ settings: { permissions: { notification: 'refused' } as Settings['permissions'] } })

  test.beforeEach(async ({ page, office }) => {
    Object.assign(welcome(office), { goodsRecommend: '0' })
    await page.addInitScript(() => window === top && localStorage.setItem('preference:homeLayerPrefs', 'true'))
  })

  test('sees one popup after the other, and none while another window covers the home page', async ({
    office,
    page,
    phone,
  }) => {
    // The first start doesn't have the operator's settings for adverts yet.
    await page.waitForFunction(() => localStorage.getItem('app:setting'))
    await phone.started()
    // On a slow machine the first start may have asked to allow notices already. The app asks once a day.
    await page.evaluate(() => localStorage.removeItem('app:pushTime'))
    // The home page is drawn with the stored design, and soon again with the new one, which has the same advert.
    editDesign(office, 'home', designOf(office, 'home')!.toSpliced(1, 1))
    await phone.restart()

    const advert = phone.frame('root', 'layer-ad').locator('img')
    await expect(advert).toBeInViewport({ ratio: 1 })
    await expect(popups(phone)).toHaveCount(1)
    await advert.tap()
    await expect.poll(() => phone.windows()).toEqual(['root', 'sale'])
    await expect(popups(phone)).toHaveCount(0)

    await phone.back()
    await phone.frame('root', 'layer-open-push').getByText('马上开启').tap()
    await page.getByText('发送通知').click()
    expect((await phone.document.evaluate(() => window.phone.settings)).permissions.notification).toBe('granted')
    await expect(popups(phone)).toHaveCount(0)
  })
})
