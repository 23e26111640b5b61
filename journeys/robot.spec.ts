import { userByMobile } from '../backoffice/index.ts'
import { ownerDoes } from '../backoffice/partners/wechat.ts'
import { subscriptions } from '../backoffice/robot/subscriptions.ts'
import { expect, test } from './support/app'

const account = '13800000004'
test.use({ account })

test('somebody lends their WeChat account to the robot, and takes it back', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  Object.assign(user, { push: '', relationId: '1001' })
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('云发单', { exact: true }).tap()

  const tab = (name: string) => phone.page('robot-index').getByRole('button', { name }).tap()
  const prompt = phone.frame('robot-index', 'confirm')
  const home = phone.frame('robot-index', 'robot-index-frame')
  await tab('选品库')
  await expect(prompt.getByText('功能开通提示')).toBeVisible()
  await prompt.getByRole('button', { name: '取消' }).tap()

  subscriptions(office)[user.uid] = { end_time: office.seconds() + 24 * 60 * 60 }
  await tab('云监控')
  await expect(prompt.getByText('当前未登录微信')).toBeVisible()
  await prompt.getByRole('button', { name: '确认' }).tap()
  await home.getByRole('button', { name: '添加微信号' }).tap()
  const code = await home.getByAltText('登录二维码').getAttribute('src')
  ownerDoes(office, 'agree', 'wx-suwanqing', new URL(code!).searchParams.get('text')!)
  await expect(home.getByText('在线')).toBeVisible()
  await expect(home.getByText('晚晴')).toBeVisible()

  await home.getByRole('button', { name: '退出登录' }).tap()
  await expect(home.getByText('离线')).toBeVisible()
  await home.getByRole('button', { name: '重新登录' }).tap()
  await expect(home.getByText('在线')).toBeVisible()

  // The line to WeChat is lost: the app finds out when it looks again, and the owner has to agree once more.
  ownerDoes(office, 'lose', 'wx-suwanqing')
  await home.getByRole('button', { name: '智能打招呼' }).tap()
  await expect(phone.toast()).toHaveText('机器人已掉线，请重新登录')
  await home.getByRole('button', { name: '重新登录' }).tap()
  await expect(home.getByText('请在手机微信上确认登录')).toBeVisible()
  ownerDoes(office, 'agree', 'wx-suwanqing')
  await expect(home.getByText('在线')).toBeVisible()

  await home.getByRole('button', { name: '退出登录' }).tap()
  await home.getByRole('button', { name: '注销账号' }).tap()
  await phone.page('robot-wxlogout').getByRole('button', { name: '注销账号' }).tap()
  await phone.frame('robot-wxlogout', 'confirm').getByRole('button', { name: '确认' }).tap()
  await expect(home.getByText('请先添加微信号')).toBeVisible()
  await expect.poll(() => phone.windows()).toEqual(['root', 'robot-index'])
})
