import { base, designOf, editDesign, inReview, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const home = (phone: Phone) => phone.frame('root', 'home')
const category = (phone: Phone) => phone.page('root').locator('header .cur')

test('a swipe changes the category, and a swipe over the icons only the icons', async ({ phone }) => {
  const icon = home(phone).getByText('淘宝', { exact: true })
  await expect(icon).toBeInViewport()
  await phone.swipe({ x: 330, y: 450 }, { x: 60, y: 450 })
  await expect(category(phone)).toHaveText('女装')
  await phone.page('root').getByText('精选').tap()

  await expect(icon).toBeInViewport()
  await phone.swipe({ x: 330, y: 320 }, { x: 60, y: 320 })
  await expect(icon).not.toBeInViewport()
  await expect(category(phone)).toHaveText('精选')

  await phone.page('root').getByRole('button', { name: '全部分类' }).tap()
  await phone.frame('root', 'layer-cate-nave').getByText('数码').tap()
  await expect(category(phone)).toHaveText('数码')
  await expect(phone.frame('root', 'home2').getByText('手机平板')).toBeInViewport()
})

test.describe('with a notice in the header', () => {
  test.beforeEach(({ office }) => {
    const design = structuredClone(designOf(office, 'home')!)
    Object.assign(design[0], { steps: { img: 'pic/static/sign/home-5-fill/ff454d.svg' } })
    Object.assign(design[0].private!, { headerNotice: '1' })
    editDesign(office, 'home', design)
  })

  test('the notice disappears when the user scrolls down', async ({ phone }) => {
    const notice = phone.page('root').locator('.notice')
    await expect(home(phone).locator('.goods-card').first()).toBeAttached()
    await expect(notice).toBeVisible()
    await home(phone)
      .locator('html')
      .evaluate(() => scrollTo(0, 400))
    await expect(notice).toHaveCount(0)
  })
})

test.describe('for users of a higher level', () => {
  test.use({ account: '13800000004' })

  test.beforeEach(({ office }) => {
    const design = structuredClone(designOf(office, 'home')!)
    Object.assign(design[1].public!, { newgrade: 1 })
    editDesign(office, 'home', design)
  })

  test('a module appears after the user has reached the level and reloaded the page', async ({ office, phone }) => {
    // This key is stored two seconds after the first drawing. By then all pages have the user's record.
    await phone.document.waitForFunction(() => localStorage['preference:homeLayerPrefs'])
    const banner = home(phone).getByText(/^\d\/3$/)
    await expect(banner).toBeHidden()
    userByMobile(office, '13800000004')!.grade = 1
    await phone.swipe({ x: 200, y: 300 }, { x: 200, y: 600 })
    await expect(banner).toBeVisible()
  })
})

test.describe('under review', () => {
  test.use({ account: '13800000002', settings: { systemType: 'ios' } })

  test.beforeEach(({ office }) => {
    const design = structuredClone(designOf(office, 'home')!)
    Object.assign(design[1].dataset![0], { iosswitch: 1 })
    editDesign(office, 'home', design)
    inReview(office).ios_version = base(office).ios_version = '1.0.1'
  })

  test('the app hides its adverts and all commissions', async ({ phone }) => {
    await expect(home(phone).getByText('1/2')).toBeVisible()
    await home(phone).locator('.list-footer').scrollIntoViewIfNeeded()
    await expect(home(phone).locator('.goods-card').first()).toBeVisible()
    await expect(home(phone).getByText('预估赚')).toHaveCount(0)

    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    const user = phone.frame('root', 'user')
    await expect(user.getByText('苏晚晴')).toBeVisible()
    await expect(user.getByText('可提现金额')).toHaveCount(0)
  })
})
