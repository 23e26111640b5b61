/*
 * Follows an application for a shop from a refusal to its approval, and a merchant's login to the
 * web office by scanned code. Both depend on the office's clock, which the tests move forward
 * instead of waiting: ten minutes let a review finish, and six make a login code expire. The
 * locators are looked up anew on each use, so they still work after a window has closed and opened
 * again.
 */
import { expect, test } from './support/app'
import { addPictures } from './support/pictures'

const minute = 60_000

test.describe('a user without a shop', () => {
  test.use({ account: '13800000004' })

  test('applies, corrects a refused application, and gets a shop', async ({ phone, page, office }) => {
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    const shopIcon = phone.frame('root', 'user').getByText('商家中心')
    await shopIcon.tap()
    const form = phone.page('merchants-enter')
    await form.getByPlaceholder('请输入真实姓名').fill('许知远')
    await form.getByPlaceholder('请输入手机号').fill('13800000004')
    const number = form.getByPlaceholder('请输入大陆居民身份证号')
    // The eight digits from the seventh on are the date of birth, here in 2019. The applicant is
    // under 18, so the review refuses the application.
    await number.fill('330106201903154417')
    await addPictures(page, form.locator('.slots button'))
    await form.getByRole('button', { name: '下一步' }).tap()

    // Goes back from the contract to the first step, which must still hold what was entered.
    await phone.back()
    await expect(number).toHaveValue('330106201903154417')
    await form.getByRole('button', { name: '下一步' }).tap()
    await expect(form.getByRole('button', { name: '提交' })).toBeDisabled()
    await form.getByText('同意以上合同条款').tap()
    await form.getByRole('button', { name: '提交' }).tap()
    await form.getByRole('button', { name: '完成' }).tap()

    // Now that an application exists, the same icon leads to its status and no longer to the empty
    // form.
    await shopIcon.tap()
    const status = phone.page('shopIntStatus')
    await status.getByRole('button', { name: '查看审核资料' }).tap()
    await expect(form.getByText('您的信息正在审核中...')).toBeVisible()
    await expect(phone.toast()).toBeHidden()
    // The time passes while the form is open, so the status page has to show the outcome when the
    // user returns to it.
    office.advance(10 * minute)
    await phone.back()
    await expect(status.getByText(/年满18周岁/)).toBeVisible()
    await status.getByRole('button', { name: '修改资料' }).tap()
    // Only the year of birth changes, to 1992, which makes the applicant old enough.
    await number.fill('330106199203154417')
    await form.getByRole('button', { name: '修改' }).tap()
    await expect(form.getByText('您的信息正在审核中...')).toBeVisible()
    office.advance(10 * minute)
    await phone.back()

    await status.getByRole('button', { name: '去商家中心' }).tap()
    await expect(phone.page('merchant-home').getByRole('heading', { name: '许知远的店铺' })).toBeVisible()
  })
})

test.describe('a merchant', () => {
  test.use({ account: '13800000006' })

  test('logs in to the web office by scanning its code, unless the code has expired', async ({
    phone,
    page,
    office,
  }) => {
    // A second tab plays the merchant's computer, next to the tab with the phone.
    const computer = await page.context().newPage()
    const scan = async () => {
      await computer.goto(new URL('/shopadmin', page.url()).href)
      // Sets what the next scan will deliver, so it must come before the button is pressed.
      await phone.settings({ scan: 'success', code: await computer.locator('code').innerText() })
      // Sends the click directly, without Playwright's checks that the button can be reached.
      await phone.page('root').getByRole('button', { name: '扫一扫' }).dispatchEvent('click')
    }
    const login = phone.page('merchat-login')
    const confirm = login.getByRole('button', { name: '确认登录电脑端' })
    await scan()
    await confirm.tap()
    await expect(login.getByText('登录成功')).toBeVisible()
    await expect(computer.getByText('登录成功，何记茶铺')).toBeVisible()
    // The login window closes by itself. The second scan starts from the root page, so this has to
    // be finished first.
    await expect.poll(() => phone.windows()).toEqual(['root'])

    await scan()
    // The code must be accepted before the clock moves, so that it expires between the scan and
    // the confirmation.
    await expect(confirm).toBeEnabled()
    office.advance(6 * minute)
    await confirm.tap()
    await expect(login.getByText('二维码过期，请重新扫描')).toBeVisible()
    await login.getByRole('button', { name: '重新扫描' }).tap()
    await expect.poll(() => phone.windows()).toEqual(['root'])
  })
})
