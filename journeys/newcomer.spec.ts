import { inviteAddress, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const inviter = '13800000004'
const friend = '13912345679'

// Without a SIM card, a login needs an SMS code.
test.use({ settings: { carrier: '' } })

test('a friend registers through a poster and orders a meal, and the inviter gets a reward', async ({
  phone,
  office,
}) => {
  const { inviteCode } = userByMobile(office, inviter)!
  const poster = inviteAddress(phone.document.url(), inviteCode)
  await phone.document.goto(poster)
  await phone.started()
  await phone.frame('root', 'home').getByText('本地生活').first().tap()
  await phone.frame('o2o', 'confirmTwo').getByText('是', { exact: true }).tap()
  const skewers = phone.frame('o2o', 'o2o').getByText('招牌羊肉串20串').first()
  await skewers.tap()
  await phone.loginBySms(friend)
  const invitation = phone.page('user-invitation')
  const code = invitation.getByPlaceholder('请输入邀请码或邀请人手机号码')
  await expect(code).toHaveValue(inviteCode)
  await code.fill('')
  // The invitation code can also be scanned from the poster.
  await phone.settings({ scan: 'success', code: poster })
  await invitation.getByRole('button', { name: '扫一扫' }).tap()
  await invitation.getByRole('dialog').getByText('确认绑定', { exact: true }).tap()

  await expect.poll(() => phone.windows()).toEqual(['root', 'o2o'])
  await skewers.tap()
  await phone.page('goods-details*').getByText('购买省').tap()
  const order = phone.page('pay-o2o')
  // The welcome notice covers the address until it disappears.
  await expect(phone.document.getByText('欢迎加入小鹿返利')).toBeHidden()
  await order.getByText('暂无地址').tap()
  await phone.page('ruso-address').getByText('新增收货地址').tap()
  const form = phone.page('eidt-address')
  await form.getByPlaceholder('请填写收货人姓名').fill('许一诺')
  await form.getByPlaceholder('请填写收货人号码').fill(friend)
  await form.getByPlaceholder('街道、楼牌号等').fill('文三路1号')
  await form.getByText('所在地区').tap()
  await form.getByText('确定').tap()
  office.faults.delay('user_address/insert', 1000)
  await form.getByText('保存').tap()
  // The only address is chosen by itself, even if the user goes back before the server has saved it.
  await phone.back()
  await phone.back()
  await expect(order.getByText('文三路1号')).toBeVisible()
  await order.getByText('支付订单').tap()
  await phone.document.getByText('确认支付').tap()
  await expect(phone.page('operate-status').getByText('支付成功')).toBeVisible()

  office.advance(20 * 24 * 60 * 60_000)
  // Without this key it is a first start, which shows no popups.
  await phone.document.evaluate(() => localStorage.removeItem('preference:homeLayerPrefs'))
  await phone.loginAs(inviter)
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('邀新有奖').tap()
  await expect(phone.page('pull-new').getByText('粉丝购物一单').last().locator('..')).toContainText('3元')
})
