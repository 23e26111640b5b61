import { balance, payPassword, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'

const account = '13800000001'

test.use({ account })

test('who wants goods posted to groups buys the robot first', async ({ phone, office }) => {
  const details = await openGoods(phone)
  await details.getByRole('button', { name: '分享赚' }).tap()
  const share = phone.page('goods-share*')
  await share.getByText('左滑试试').tap()
  await share.getByRole('button', { name: '微信群' }).tap()
  const question = phone.frame('goods-share*', 'confirm')
  await expect(question.getByText('此功能需要付费才能使用')).toBeVisible()
  await question.getByText('确认').tap()

  const user = userByMobile(office, account)!
  const before = balance(office, user)
  const shop = phone.frame('robot-chongzhi', 'robot-chongzhi-frame0')
  const buy = shop.getByRole('button', { name: '支付方式' })
  await buy.tap()
  await expect(phone.toast()).toHaveText('请选择支付方式')
  await shop.getByText('余额支付').tap()
  await buy.tap()
  for (const digit of payPassword) await shop.getByRole('button', { name: digit, exact: true }).tap()
  await expect.poll(() => phone.windows()).not.toContain('robot-chongzhi')
  expect(before - balance(office, user)).toBe(3900)
})
