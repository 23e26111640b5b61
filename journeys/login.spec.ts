import { userByMobile, userByUid } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const loginPage = 'login/login'

// Without a SIM card, a login by phone number needs an SMS code.
test.use({ settings: { carrier: '', login: 'agreed', accounts: { wechat: 'wx-xiaoyu', qq: '', taobao: '' } } })

/** Opens the login and agrees to the documents. */
async function openLogin(phone: Phone) {
  await phone.open('login', loginPage)
  const login = phone.page('login')
  await login.getByText('手机号码登录').click()
  await expect(login.getByText('请勾选同意后再进行登录')).toBeVisible()
  await login.getByText('我已阅读并同意').click()
  return login
}

async function askForCode(phone: Phone, mobile: string): Promise<string> {
  const page = phone.page('login-phone')
  await page.getByPlaceholder('请输入您的手机号码').fill(mobile)
  await page.getByText('获取验证码').click()
  return phone.smsCode(mobile)
}

const wrong = (code: string) => code.replace(/\d$/, (digit) => String((Number(digit) + 1) % 10))

test('a new user registers with the invitation code of another user', async ({ phone, office }) => {
  const mobile = '13912345678'
  const login = await openLogin(phone)
  await login.getByText('手机号码登录').click()
  const page = phone.page('login-phone')
  await page.getByPlaceholder('请输入验证码').fill(await askForCode(phone, mobile))
  await expect(page.getByText('重新获取(')).toBeVisible()
  await page.getByText('确认登录').click()

  // No user has this number. So no account is created, as its inviter couldn't be corrected later.
  const invitation = phone.page('user-invitation')
  const field = invitation.getByPlaceholder('请输入邀请码或邀请人手机号码')
  await field.fill('13900000000')
  await invitation.getByText('确认绑定', { exact: true }).click()
  await expect(phone.toast()).toContainText('邀请人不存在')
  expect(userByMobile(office, mobile)).toBeUndefined()

  // After going back, the form still has the number and the code.
  await phone.back()
  await page.getByText('确认登录').click()
  await field.fill('keke88')
  const inviter = invitation.getByRole('dialog')
  await expect(inviter).toContainText('周可可')
  await inviter.getByText('确认绑定', { exact: true }).click()

  await expect.poll(() => phone.windows()).toEqual(['root'])
  expect(userByUid(office, userByMobile(office, mobile)!.inviter)?.username).toBe('周可可')
})

test('a guest who taps the cart of the mall sees it after the login', async ({ phone }) => {
  await phone.open('mall', 'index/index')
  await phone.page('mall').getByRole('button', { name: '购物车' }).tap()
  await phone.loginBySms('13800000004')
  await expect.poll(() => phone.windows()).toEqual(['root', 'mall', 'shopping-cart'])
})

test('the form of a registration popup asks for a user name and a password', async ({ phone, office }) => {
  await phone.started()
  await phone.open('popups', 'index/custom', { id: 'popups', title: '弹窗' })
  await phone.page('popups').getByText('注册账号').tap()
  await phone.frame('popups', 'layer-comfirm').getByText('去注册').tap()

  const form = phone.page('login-phone')
  await form.getByPlaceholder('请输入您的手机号码').fill('13800000004')
  await form.getByPlaceholder('请输入用户名').fill('新人小周')
  await form.getByPlaceholder('请输入您的密码').fill('abc')
  await form.getByText('立即注册').tap()
  await expect(phone.toast()).toHaveText('密码为6-32位数字或数字字母组合')
  await form.getByPlaceholder('请输入您的密码').fill('abc12345')
  await form.getByText('立即注册').tap()
  await expect(phone.toast()).toHaveText('该手机号已被使用')
  await phone.back()

  const mobile = '13912345678'
  await form.getByPlaceholder('请输入您的手机号码').fill(mobile)
  await form.getByText('立即注册').dblclick()
  await phone
    .page('code')
    .getByLabel('验证码')
    .fill(await phone.smsCode(mobile))
  await phone.page('user-invitation').getByText('跳过这一步').tap()
  await expect.poll(() => phone.windows()).toEqual(['root', 'popups'])
  expect(userByMobile(office, mobile)).toMatchObject({ username: '新人小周', password: expect.stringMatching(/./) })
})

test('a WeChat account is bound to the existing account of a phone number', async ({ phone, office }) => {
  const mobile = '13800000005'
  const login = await openLogin(phone)
  await login.getByText('微信一键登录').click()
  const code = await askForCode(phone, mobile)
  const page = phone.page('login-phone')
  await expect(page.getByText('该手机号已经注册')).toBeVisible()
  await page.getByText('绑定登陆', { exact: true }).click()

  const boxes = phone.page('code')
  await expect(boxes.getByText('138****0005')).toBeVisible()
  await phone.document.evaluate((text) => navigator.clipboard.writeText(text), `验证码 ${code}，10分钟内有效`)
  await boxes.getByLabel('验证码').press('Control+V')
  await expect.poll(() => phone.windows()).toEqual(['root'])
  expect(userByMobile(office, mobile)?.bound.wechat).toBe('wx-xiaoyu')
})

test('a wrong code empties the field, and the right one is still accepted', async ({ phone, office }) => {
  const login = await openLogin(phone)
  await login.getByText('手机号码登录').click()
  const code = await askForCode(phone, '13800000004')
  const page = phone.page('login-phone')
  const field = page.getByPlaceholder('请输入验证码')
  await field.fill(wrong(code))
  await page.getByText('确认登录').click()
  await expect(phone.toast()).toHaveText('验证码错误或已过期')
  await expect(field).toHaveValue('')

  await field.fill(code)
  await page.getByText('确认登录').dblclick()
  await expect.poll(() => phone.windows()).toEqual(['root'])
  expect(office.calls.filter(({ endpoint }) => endpoint === 'user/fastLogin')).toHaveLength(2)
})
