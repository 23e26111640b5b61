/*
 * Takes a user through the robot pages, and changes the office directly where the story needs
 * something that the user doesn't do in the app, such as a subscription or the owner's answer to a
 * login. One journey follows a WeChat account from the prompts before its first login to its
 * removal. The other posts with the robot, then runs into the waiting time between posts. Both
 * find their user by the account that the phone uses, so that the pages can be compared with the
 * office's accounts and posts.
 */
import { userByMobile, type Office } from '../backoffice/index.ts'
import { actAsOwner } from '../backoffice/partners/wechat.ts'
import { subscriptions } from '../backoffice/robot/subscriptions.ts'
import { postsOf } from '../backoffice/robot/wechat.ts'
import { accountOf } from '../backoffice/robot/accounts.ts'
import { expect, test } from './support/app'
import { cards } from './support/goods'
import type { Phone } from './support/phone'
import { lendAccount } from './support/robot'

const account = '13800000004'
test.use({ account })

const homeOf = (phone: Phone) => phone.frame('robot-index', 'robot-index-frame')

/**
 * The end is counted from the office's own clock, in seconds: 24 * 60 * 60 = 86,400 seconds after
 * its present time.
 */
const subscribe = (office: Office, uid: number) =>
  (subscriptions(office)[uid] = { end_time: office.seconds() + 24 * 60 * 60 })

test('a user connects a WeChat account to the robot, and removes it again', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  Object.assign(user, { push: '', relationId: '1001' })
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('云发单', { exact: true }).tap()

  const tab = (name: string) => phone.page('robot-index').getByRole('button', { name }).tap()
  const prompt = phone.frame('robot-index', 'confirm')
  const home = homeOf(phone)
  // Without a subscription, the tab leads to a prompt about the missing feature. Cancelling it
  // leaves the robot page open for the next step.
  await tab('选品库')
  await expect(prompt.getByText('功能开通提示')).toBeVisible()
  await prompt.getByRole('button', { name: '取消' }).tap()

  // With the subscription in place, the next tab gets past the first prompt and asks for a WeChat
  // login instead.
  subscribe(office, user.uid)
  await tab('云监控')
  await expect(prompt.getByText('当前未登录微信')).toBeVisible()
  await prompt.getByRole('button', { name: '确认' }).tap()
  await lendAccount(phone, 'wx-suwanqing')
  await expect(home.getByText('晚晴')).toBeVisible()
  // Once an account is logged in, no tab may end in a prompt. A text inside the tab's own frame
  // shows that its content has loaded.
  for (const [name, frame, text] of [
    ['选品库', 'robot-circle-index-frame0', '佣金比例'],
    ['云监控', 'robot-circle-monit-frame0', '待发送'],
    ['设置', 'robot-circle-site', '发送间隔时间'],
  ]) {
    await tab(name)
    await expect(phone.frame('robot-index', frame).getByText(text)).toBeVisible()
  }
  // The buttons for logging out and in again are in the frame of the home tab.
  await tab('首页')

  await home.getByRole('button', { name: '退出登录' }).tap()
  await expect(home.getByText('离线')).toBeVisible()
  await home.getByRole('button', { name: '重新登录' }).tap()
  await expect(home.getByText('在线')).toBeVisible()

  // WeChat has disconnected the account. The app notices it with the next call, and the owner has to confirm a new login.
  actAsOwner(office, 'lose', 'wx-suwanqing')
  await home.getByRole('button', { name: '智能打招呼' }).tap()
  await expect(phone.toast()).toHaveText('机器人已掉线，请重新登录')
  await home.getByRole('button', { name: '重新登录' }).tap()
  await expect(home.getByText('请在手机微信上确认登录')).toBeVisible()
  // The owner agrees after the page has asked for it, so the login is already waiting for the
  // answer.
  actAsOwner(office, 'agree', 'wx-suwanqing')
  await expect(home.getByText('在线')).toBeVisible()

  // The account is lost a second time, but now the user closes the pending login instead of
  // waiting for the owner.
  actAsOwner(office, 'lose', 'wx-suwanqing')
  await home.getByRole('button', { name: '智能打招呼' }).tap()
  await home.getByRole('button', { name: '重新登录' }).tap()
  await home.getByRole('button', { name: '关闭' }).tap()
  // Closing the login must also reach the office, which may happen a little after the tap.
  // Therefore the state is polled.
  await expect.poll(() => accountOf(office, user)!.state).toBe('offline')
  await home.getByRole('button', { name: '注销账号' }).tap()
  await phone.page('robot-wxlogout').getByRole('button', { name: '注销账号' }).tap()
  await phone.frame('robot-wxlogout', 'confirm').getByRole('button', { name: '确认' }).tap()
  await expect(home.getByText('请先添加微信号')).toBeVisible()
  await expect.poll(() => phone.windows()).toEqual(['root', 'robot-index'])
})

test('the robot posts from the circle to Moments, and the next post has to wait', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  Object.assign(user, { push: '', relationId: '1001' })
  // Subscribing before the app starts keeps the prompt about the missing feature out of this
  // journey.
  subscribe(office, user.uid)
  await phone.started()
  await phone.page('root').getByText('发圈', { exact: true }).tap()
  const send = phone.frame('root', 'circle-new-frame0').getByRole('button', { name: '一键群发' }).first()
  // The first tap finds no account and leads to the login. After going back, the same button opens
  // the panel for sharing.
  await send.tap()
  await phone.frame('root', 'confirm').getByRole('button', { name: '确认' }).tap()
  await lendAccount(phone, 'wx-afei')
  await phone.back()

  await send.tap()
  await phone.frame('root', 'layer-robot-share').getByRole('button', { name: '朋友圈' }).tap()
  // The posts are read once, without polling, so the panel has to be gone first.
  await expect(phone.frame('root', 'layer-robot-share').locator('body')).toHaveCount(0)
  const [post] = postsOf(office, accountOf(office, user)!)
  expect(post.pictures.length).toBeGreaterThan(0)
  expect(post.text).not.toBe('')

  // Posts from the share page have a picture and a text, too.
  await phone.page('root').getByText('首页', { exact: true }).tap()
  await cards(phone.frame('root', 'home')).first().tap()
  await phone.page('goods-details*').getByRole('button', { name: '分享赚' }).tap()
  const share = phone.page('goods-share*')
  await share.getByText('左滑试试').tap()
  // The share page has several buttons with this name. The last one posts through the robot, while
  // the first one saves pictures to the album.
  await share.getByRole('button', { name: '朋友圈', exact: true }).last().tap()
  // The post from the circle has just been sent, so this one falls within the five minutes and is
  // refused.
  await expect(phone.toast()).toHaveText('每隔5分钟发一次')
})
