import { payPassword, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const account = '13800000001'

test.use({ account })

async function personalCentre(phone: Phone) {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  return phone.frame('root', 'user')
}

test.describe('a withdrawal', () => {
  test('leaves the balance at once, and every screen tells of it', async ({ phone, office }) => {
    const centre = await personalCentre(phone)
    await centre.getByText('去提现').tap()
    const page = phone.page('withdrawal')
    const amount = page.getByPlaceholder('最小提现金额1元')
    const available = page.getByText('可提现金额：')
    const before = Number((await available.textContent())!.split('￥')[1])
    await amount.fill('99999')
    await expect(amount).toHaveValue(String(before))
    await amount.fill('30.109')
    await page.getByText('申请提现').dblclick()
    for (const digit of payPassword) await page.getByRole('button', { name: digit, exact: true }).tap()

    await expect(page.getByText('申请成功')).toBeVisible()
    const left = String(Math.round((before - 30.1) * 100) / 100)
    await expect(available).toHaveText(`可提现金额：￥${left}`)
    await expect(page.getByText('不可申请提现')).toBeVisible()
    expect(office.calls.filter(({ endpoint }) => endpoint === 'user_extract/index')).toHaveLength(1)

    await page.getByText('提现明细').tap()
    await phone.frame('withdraw-list', 'pelDowithdraw-list-frameVux').getByText('审核中').tap()
    await expect(phone.page('withdraw-details').getByText('-30.1')).toBeVisible()
    for (let i = 0; i < 3; i++) await phone.back()

    await centre.getByText('可提现金额').tap()
    const wallet = phone.page('my-wallet')
    await expect(wallet.getByText(left)).toBeVisible()
    await expect(wallet.getByText('已申请')).toBeVisible()
  })

  test('waits until there is an account to pay to, and a password to prove it with', async ({ phone, office }) => {
    const user = userByMobile(office, account)!
    Object.assign(user, { alipay: '', realName: '', payPassword: '' })
    await (await personalCentre(phone)).getByText('去提现').tap()
    const page = phone.page('withdrawal')
    await page.getByPlaceholder('最小提现金额1元').fill('5')
    await page.getByText('请先绑定支付宝').tap()

    const form = phone.frame('bindAlipayAccount', 'pelDozfb-bindVux')
    await form.getByPlaceholder('请输入支付宝账号或手机号').fill('yizhou@example.com')
    await form.getByPlaceholder('请输入真实姓名').fill('林一舟')
    await form.getByText('发送验证码').tap()
    await form.getByPlaceholder('请输入验证码').fill(await phone.smsCode(account))
    await form.getByText('提交').tap()

    await expect(page.getByText('yizhou@example.com')).toBeVisible()
    await expect.poll(() => phone.windows()).toEqual(['root', 'withdrawal'])
    await page.getByText('申请提现').tap()
    await expect.poll(() => phone.windows()).toContain('pay-password')
  })

  test('whose answer is lost claims nothing, and shows what is left', async ({ phone }) => {
    await phone.document.route(/user_extract\/index/, async (route) => {
      await route.fetch()
      await route.abort()
    })
    await (await personalCentre(phone)).getByText('去提现').tap()
    const page = phone.page('withdrawal')
    await page.getByText('全部提现').tap()
    await page.getByText('申请提现').tap()
    for (const digit of payPassword) await page.getByRole('button', { name: digit, exact: true }).tap()
    await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')
    await expect(page.getByText('可提现金额：')).toHaveText('可提现金额：￥0')
    await expect(page.getByText('申请成功')).toHaveCount(0)
  })
})
