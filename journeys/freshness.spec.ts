import { balance, book, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const account = '13800000001'

test.use({ account })

test('what was opened without a connection comes right once it has returned', async ({ phone }) => {
  await phone.started()
  await phone.settings({ connection: 'none' })
  const open = async (name: string, page: string) => {
    await phone.open(name, page)
    return phone.page(name)
  }
  const alipay = await open('zfb', 'pelDouserVux/pelDozfb-bindVux')
  const bindings = await open('impower', 'pelDouserVux/pelDoimpowerVux')
  const settings = await open('site', 'pelDouserVux/pelDositeVux')
  await expect(settings.getByRole('button', { name: '支付宝' })).not.toContainText('未绑定')
  await phone.settings({ connection: 'wifi' })
  await expect(settings.getByText('修改支付宝')).toBeVisible()
  await phone.back()
  await expect(bindings.getByRole('button', { name: '微信授权绑定' })).toContainText('已绑定')
  await phone.back()
  await expect(alipay.getByPlaceholder('请输入支付宝账号或手机号')).toHaveValue(account)
})

test('a wallet stands there while the server is busy, and its rows tell of what changes its sums', async ({
  phone,
  office,
}) => {
  const user = userByMobile(office, account)!
  const yuan = () => (balance(office, user) / 100).toFixed(2)
  const wallet = phone.page('my-wallet')
  const sum = wallet.locator('.sums strong')
  const comeBack = async () => {
    await phone.open('help-center', 'pelDouserVux/pelDohelp-centerVux')
    await expect(phone.page('help-center').getByRole('heading')).toBeVisible()
    await phone.back()
  }
  await phone.started()
  await phone.open('my-wallet', 'pelDouserVux/pelDomy-wallet-winVux')
  await expect(sum).toContainText(yuan())

  office.faults.refuse('user_money/index')
  const refused = phone.document.waitForResponse(/user_money\/index/)
  await comeBack()
  await refused
  await expect(sum).toContainText(yuan())

  office.faults.clear()
  book(office, user, { purse: 'money', amount: 4321, name: '订单返利' })
  await comeBack()
  await expect(sum).toContainText(yuan())
  await expect(wallet.getByText('43.21')).toBeVisible()
})
