/*
 * Walks through the account settings as a user would: name, phone number, pay password, avatar,
 * bound accounts, addresses, feedback and logout. The tests act on the windows through `phone`.
 * Through `office` they prepare the records of the back office, make calls fail or wait, and check
 * what arrived. Most of them start with `openSettings`, which leaves the window `usersite` above
 * `root`; forms that need an SMS code share `prove`.
 */
import sharp from 'sharp'
import { binding, feedbacks, payPassword, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const account = '13800000004'

test.use({ account })

// Otherwise a popup that offers to bind a WeChat account would cover the settings.
test.beforeEach(({ office }) => void (binding(office).phone_wx = 0))

/**
 * This frame belongs to the window `root`, which stays open under the settings. So tests can check
 * there whether a change has reached other pages.
 */
const personalCentre = (phone: Phone) => phone.frame('root', 'user')

/** Opens the settings through the personal centre. */
async function openSettings(phone: Phone) {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await personalCentre(phone).getByRole('button', { name: '设置' }).tap()
  const site = phone.page('usersite')
  // Waits until the user's data are on the page. The name is that of the default account, so a
  // test that changes the name has to do so after this step.
  await expect(site.getByText('许知远')).toBeVisible()
  return site
}

/** Asks for an SMS code in a form, and types it in. */
async function prove(phone: Phone, form: ReturnType<Phone['page']>, mobile = account) {
  // The countdown has to appear before the code is read, as the request for the code is still
  // under way right after the tap. A form for another number than `account` must pass `mobile`, or
  // the code of the wrong number is looked up.
  await form.getByText('发送验证码').tap()
  await expect(form.getByText(/重新获取\(/)).toBeVisible()
  await form.getByPlaceholder('请输入验证码').fill(await phone.smsCode(mobile))
}

test('a new user name is checked, saved and shown on other pages', async ({ phone, office }) => {
  const site = await openSettings(phone)
  await site.getByText('昵称').tap()
  const editor = phone.frame('common-site', 'pelDocommon-siteVux')
  const name = editor.getByPlaceholder('请输入信息')
  // A name with a space isn't accepted, and the field becomes empty.
  await name.fill('远 方')
  await expect(name).toHaveValue('')
  // 21 characters are too many: the text can be typed, but not saved.
  await name.fill('字'.repeat(21))
  await expect(editor.getByText('保存')).toBeDisabled()

  // This name passes the checks of the form, and only the server can tell that another user has
  // it.
  await name.fill('周可可')
  await editor.getByText('保存').tap()
  await expect(phone.toast()).toHaveText('该用户名已被使用')
  await name.fill('远方的许')
  await editor.getByText('保存').dblclick()
  await expect(site.getByText('远方的许')).toBeVisible()
  await expect.poll(() => phone.windows()).toEqual(['root', 'usersite'])
  // One call is for the name that was taken and one for the new name. The second tap of the double
  // click must not send a third.
  expect(office.calls.filter(({ endpoint }) => endpoint === 'user/modifyUserInfo')).toHaveLength(2)

  await phone.back()
  await expect(personalCentre(phone).getByText('远方的许')).toBeVisible()
})

test('a user without a phone number has to bind one before setting a pay password', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  // Changes the record before the settings open, so that they load a user without a number. `user`
  // is the office's own record, so the last check can read the saved password from it.
  Object.assign(user, { mobile: '', payPassword: '' })
  const site = await openSettings(phone)
  await expect(site.getByText('绑定手机号')).toBeVisible()
  await site.getByText('修改支付密码').tap()

  // Within this test the name stands for the window and hides the imported function `binding`.
  const binding = phone.page('bind-phone')
  await binding.getByPlaceholder('请输入手机号').fill('13912345678')
  await prove(phone, binding, '13912345678')
  await binding.getByText('确认绑定').tap()
  // The window for the pay password has taken the place of `bind-phone`, so going back doesn't
  // lead to the finished form.
  await expect.poll(() => phone.windows()).toEqual(['root', 'usersite', 'pay-password'])

  const form = phone.frame('pay-password', 'pelDopay-passwordVux')
  // The new number is shown with its four middle digits hidden: 13912345678 becomes 139****5678.
  await expect(form.getByLabel('手机号')).toHaveValue('139****5678')
  await prove(phone, form, '13912345678')
  await form.getByPlaceholder('请输入密码').fill(payPassword)
  // One password isn't enough; the button waits for the repetition.
  await expect(form.getByText('提交')).toBeDisabled()
  await form.getByPlaceholder('请再次输入密码').fill(payPassword)
  await form.getByText('提交').tap()
  await expect(site.getByText('修改手机号')).toBeVisible()
  await expect.poll(() => phone.windows()).toEqual(['root', 'usersite'])
  expect(user.payPassword).not.toBe('')
})

test('a user changes the phone number with a code for the old one and a code for the new one', async ({
  phone,
  office,
}) => {
  const user = userByMobile(office, account)!
  const site = await openSettings(phone)
  await site.getByText('修改手机号').tap()
  const form = phone.frame('bind-phone', 'pelDochange-phoneVux')
  // The first code goes to the old number, the default of `prove`. Only then does the form ask for
  // a new one.
  await prove(phone, form)
  await form.getByText('下一步').tap()

  // The number of another user is refused when the code is requested. No countdown starts then, so
  // `prove` can't be used for this step.
  await form.getByPlaceholder('请输入手机号').fill('13800000003')
  await form.getByText('发送验证码').tap()
  await expect(phone.toast()).toHaveText('该手机号已被使用')
  await form.getByPlaceholder('请输入手机号').fill('13912345678')
  await prove(phone, form, '13912345678')
  await form.getByText('确认绑定').tap()
  await expect(site.getByText('13912345678')).toBeVisible()
  expect(user.mobile).toBe('13912345678')
})

test.describe('for a merchant', () => {
  const merchant = '13800000006'
  // Replaces the account for this block only. The default number of `prove` remains that of the
  // other tests, so the calls below name theirs.
  test.use({ account: merchant })

  test('the number of the shop can be the own number again', async ({ phone, office }) => {
    const shopNumber = '13912345678'
    // Gives the shop a number that differs from the owner's. The owner's number is in use, but by
    // the same user, so it must not be refused like that of a stranger.
    userByMobile(office, merchant)!.merchant!.account = { mobile: shopNumber }
    await phone.started()
    await phone.open('merchant-site', 'mall-user/merchant-site')
    const site = phone.page('merchant-site')
    await site.getByText(shopNumber).tap()
    const form = phone.frame('bind-phone', 'pelDochange-phoneVux')
    await prove(phone, form, shopNumber)
    await form.getByText('下一步').tap()
    await form.getByPlaceholder('请输入手机号').fill(merchant)
    await prove(phone, form, merchant)
    await form.getByText('确认绑定').tap()
    await expect(site.getByText(merchant)).toBeVisible()
  })
})

test('a picture from the album becomes the avatar', async ({ phone, page, office }) => {
  const site = await openSettings(phone)
  await site.getByText('点击修改头像').tap()
  await page.getByText('从相册中选择').tap()
  // Counts from zero, so this is the fourth picture.
  await page.locator('.grid .tile').nth(3).tap()
  await page.getByText('完成').tap()
  await expect(phone.toast()).toHaveText('修改成功')
  const { avatar } = userByMobile(office, account)!
  expect(avatar).toMatch(/^upload/)
  // The settings still cover the personal centre, so the picture only has to be in its document.
  await expect(personalCentre(phone).locator(`img[src*="${avatar}"]`)).toBeAttached()
})

test.describe('with a WeChat account', () => {
  test.use({ settings: { login: 'agreed', accounts: { wechat: 'wx-xiaoyu', qq: '', taobao: '' } } })

  test('the user binds it with a single call', async ({ phone, office }) => {
    // Undoes the `beforeEach` of this file, which turns the binding off.
    binding(office).phone_wx = 1
    // Only Taobao is bound, which leaves WeChat for the test to bind.
    userByMobile(office, account)!.bound = { taobao: 'tb-xiaoyu' }
    // With this key the personal centre doesn't ask the user to bind WeChat, as it has asked today already.
    await phone.document.evaluate(
      (uid) => localStorage.setItem(`app:lastAdlayerTime${uid}bindWx`, String(Date.now())),
      userByMobile(office, account)!.uid,
    )
    const site = await openSettings(phone)
    await site.getByText('第三方授权绑定').tap()
    const page = phone.page('ruso-impower')
    const wechat = page.getByRole('button', { name: '微信授权绑定' })
    await wechat.tap()
    await phone.frame('ruso-impower', 'comfirmTwo').getByText('立即绑定').tap()
    await expect(wechat).toContainText('已绑定')
    await expect(page.getByRole('button', { name: '淘宝授权绑定' })).toContainText('已绑定')
    // Binding takes a tap and a confirmation, but the server must be called just once.
    expect(office.calls.filter(({ endpoint }) => endpoint === 'user_bind/bind')).toHaveLength(1)
  })
})

test('a setting that the server refuses to save shows its old value', async ({ phone, office }) => {
  const site = await openSettings(phone)
  const sex = site.getByRole('button', { name: '性别' })
  office.faults.refuse('user/modifyUserInfo')
  await sex.tap()
  await site.getByText('女', { exact: true }).tap()
  // The message shows that the refusal has arrived. Without this wait, the next check could pass
  // on the old value before the choice has had any effect.
  await expect(phone.toast()).toHaveText('服务器繁忙，请稍后再试')
  await expect(sex).toContainText('男')

  await site.getByText('推送提醒').tap()
  const daily = phone.page('ruso-push').getByRole('switch', { name: '每日爆款' })
  office.faults.refuse('user/privacyAjpush')
  await daily.tap()
  await expect(daily).toHaveAttribute('aria-checked', 'true')
})

test('an address is added, made the default and deleted', async ({ phone }) => {
  const site = await openSettings(phone)
  await site.getByText('收货地址').tap()
  const book = phone.page('ruso-address')
  await book.getByText('新增收货地址').tap()
  const form = phone.page('eidt-address')
  await form.getByPlaceholder('请填写收货人姓名').fill('许妈妈')
  // The spaces and the twelfth digit are dropped: the saved address has 13912345678.
  await form.getByPlaceholder('请填写收货人号码').fill('139 1234 5678 9')
  await form.getByPlaceholder('街道、楼牌号等').fill('人民路1号')
  // The region is still missing, so the address can't be saved.
  await expect(form.getByText('保存')).toBeDisabled()
  await form.getByText('所在地区').tap()
  // The regions have to be loaded before the choice is confirmed. Nothing is moved, so the first
  // region is taken, which is 北京市东城区 in the saved address.
  await form.getByText('天津市', { exact: true }).waitFor()
  await form.getByText('确定').tap()
  await form.getByText('设为默认').tap()
  await form.getByText('保存').tap()

  const mother = book.locator('article').filter({ hasText: '北京市东城区人民路1号' })
  await expect(mother).toContainText('13912345678')
  await expect(mother).toContainText('默认地址')
  // The other address offers again to become the default, so it has lost that role to the new one.
  await expect(book.getByText('设为默认')).toHaveCount(1)
  await mother.getByText('删除').tap()
  await phone.frame('ruso-address', 'confirm').getByText('确认', { exact: true }).tap()
  await expect(mother).toHaveCount(0)
})

/** A photo as large as those of a phone's camera. */
const photo = () => {
  // Noise compresses badly. A plain white picture of this size would make a tiny file and wouldn't
  // test the handling of large photos.
  const noise = { type: 'gaussian', mean: 128, sigma: 40 } as const
  return sharp({ create: { width: 3000, height: 4000, channels: 3, background: '#fff', noise } })
    .jpeg()
    .toBuffer()
}

test('feedback reaches the operator with its picture', async ({ phone, page, office }) => {
  const site = await openSettings(phone)
  await site.getByText('关于我们').tap()
  await phone.page('ruso-aboutus').getByText('意见反馈').tap()
  const form = phone.frame('ruso-feedback', 'pelDofeedbackVux')
  await form.getByText('账户').tap()
  await form.getByPlaceholder(/^请用10-200个字/).fill('换了手机以后看不到返利')
  // Holds the upload back for a second, so that the form can be checked while the picture is still
  // on its way.
  office.faults.delay('upload_imgs/index', 1000)
  await form.getByRole('button', { name: '添加图片' }).tap()
  await page.getByText('从相册中选择').tap()
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'IMG_1.JPG', mimeType: 'image/jpeg', buffer: await photo() })
  await expect(form.getByRole('button', { name: '删除图片' })).toBeVisible()
  // The picture is already shown, but feedback can't be sent before its upload ends. The tap that
  // follows waits until the button is enabled.
  await expect(form.getByText('提交')).toBeDisabled()
  await form.getByText('提交').tap()
  await expect(phone.toast()).toHaveText('反馈成功')
  await expect.poll(() => phone.windows()).toEqual(['root', 'usersite', 'ruso-aboutus'])
  const [{ type, images }] = feedbacks(office)
  expect(type).toBe(2)
  // The last part of the picture's address is the name of its file: `a/b/c.jpg` gives `c.jpg`.
  const sent = await office.files.open(images[0].split('/').at(-1)!)
  // The photo has 12 million pixels of noise, so it only stays below this size if it is made
  // smaller on the way.
  expect(sent!.size).toBeLessThan(1_000_000)
})

test('the personal centre shows no user after a logout', async ({ phone }) => {
  const site = await openSettings(phone)
  await site.getByText('退出登录').tap()
  // The login window opens above `root`, whose personal centre has to drop the former user too, as
  // going back shows.
  await expect.poll(() => phone.windows()).toEqual(['root', 'login'])
  await phone.back()
  await expect(personalCentre(phone).getByText('登录/注册')).toBeVisible()
})
