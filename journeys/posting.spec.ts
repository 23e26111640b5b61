import { accountOf, balance, payPassword, postsOf, turn, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { openGoods } from './support/goods'
import { haveRobot, lendAccount } from './support/robot'

const account = '13800000001'

test.use({ account })

test('a user buys the robot, connects a WeChat account, and posts goods to a group', async ({
  phone,
  office,
  page,
}) => {
  const details = await openGoods(phone)
  await details.getByRole('button', { name: '分享赚' }).tap()
  const share = phone.page('goods-share*')
  await share.getByText('左滑试试').tap()
  const toGroups = share.getByRole('button', { name: '微信群' })
  await toGroups.tap()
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
  // The payment succeeds, but its answer gets lost. The next try doesn't charge the user again.
  await page.route(/successOnLine/, (route) => route.fetch().then(() => route.abort()), { times: 1 })
  for (const digit of payPassword) await shop.getByRole('button', { name: digit, exact: true }).tap()
  await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')
  await buy.tap()
  await expect.poll(() => phone.windows()).not.toContain('robot-chongzhi')
  expect(before - balance(office, user)).toBe(3900)

  await toGroups.tap()
  await expect(question.getByText('当前未登录微信')).toBeVisible()
  await question.getByText('确认').tap()
  await lendAccount(phone, 'wx-suwanqing')
  await phone.back()

  // The groups of an account aren't known right after its login.
  office.faults.refuse('billing_robot/noticeRobotDataNew', { code: 0, msg: '暂无数据', data: '' })
  await toGroups.tap()
  const groups = phone.frame('goods-share*', 'robot-circle-group')
  await expect(groups.getByText('正在加载中')).toBeVisible()
  office.faults.clear()
  await groups.getByText('好物捡漏一群').tap()
  await groups.getByRole('button', { name: '一键转发到微信群' }).tap()
  await expect(groups.getByText('好物捡漏一群')).toBeHidden()
  expect(postsOf(office, accountOf(office, user)!)).toMatchObject([
    { link: expect.stringMatching(/￥$/), text: expect.stringMatching(/./) },
  ])
})

test('posts for two groups are sent one after another; one is cancelled, and a failed one is sent again', async ({
  phone,
  office,
}) => {
  await phone.started()
  const robot = await haveRobot(phone, account)
  await phone.page('root').getByText('我的', { exact: true }).tap()
  await phone.frame('root', 'user').getByText('选品库').tap()
  const library = 'robot-circle-index'
  const posts = phone.frame(library, 'robot-circle-index-frame0').locator('.post-card')
  for (const index of [0, 1, 2]) {
    await posts.nth(index).getByRole('button', { name: '选取' }).tap()
    await expect(posts.nth(index).getByRole('button', { name: '已选取' })).toBeVisible()
  }
  await phone.frame(library, 'robot-circle-index-frame0').getByRole('button', { name: '已选取商品' }).tap()
  await phone.frame(library, 'robot-circle-shopcar').getByRole('button', { name: '一键群发到微信群' }).tap()
  const groups = phone.frame(library, 'robot-circle-group')
  // The second group is on another page of the list.
  for (const name of ['办公室下午茶', '摄影爱好者']) await groups.getByText(name).tap()
  await expect(groups.getByText('(2/24)')).toBeVisible()
  await groups.getByRole('button', { name: '添加到云监控' }).tap()
  await expect(posts.first().getByRole('button', { name: '选取', exact: true })).toBeVisible()
  await expect(groups.getByText('好物捡漏一群')).toBeHidden()
  await phone.back()

  await phone.frame('root', 'user').getByText('云发单').tap()
  const home = phone.page('robot-index')
  await home.getByRole('button', { name: '云监控' }).tap()
  const queue = phone.frame('robot-index', 'robot-circle-monit-frame0')
  await queue.getByRole('button', { name: '取消发送' }).first().tap()
  await expect(queue.getByText('待发送(1)')).toBeVisible()
  expect(postsOf(office, robot)).toHaveLength(2)

  turn(office, robot, 'dropped')
  office.advance(60 * 60_000)
  turn(office, robot, 'online')
  await queue.getByRole('button', { name: '发送失败' }).tap()
  await expect(queue.locator('.post-card')).toHaveCount(1)
  await queue.getByRole('button', { name: '展开详情' }).tap()
  await queue.getByRole('button', { name: '重新发送' }).first().tap()
  await expect(queue.getByText('成功', { exact: true })).toBeVisible()
  expect(postsOf(office, robot)).toHaveLength(3)
})

test('a user sets when the robot posts, and how it greets new friends', async ({ phone }) => {
  await phone.started()
  const robot = await haveRobot(phone, account)
  await phone.page('root').getByText('我的', { exact: true }).tap()
  await phone.frame('root', 'user').getByText('云发单').tap()
  const home = phone.page('robot-index')
  await home.getByRole('button', { name: '设置' }).tap()
  const settings = phone.frame('robot-index', 'robot-circle-site')
  await settings.getByText('发送间隔时间').tap()
  const field = phone.frame('common-site', 'pelDocommon-siteVux')
  await field.getByRole('textbox').fill('15')
  await field.getByRole('button', { name: '保存' }).tap()
  await expect(settings.getByText('15 分钟')).toBeVisible()
  await settings.getByText('发单时间段结束时间').tap()
  await phone.frame('robot-index', 'startsend_time').getByText('确定').tap()
  await expect(settings.getByText('01:00')).toBeVisible()

  await home.getByRole('button', { name: '首页' }).tap()
  await phone.frame('robot-index', 'robot-index-frame').getByText('智能打招呼').tap()
  const greeting = phone.page('robot-greet')
  await greeting.getByRole('switch').tap()
  await greeting.getByRole('button', { name: '保存设置' }).tap()
  await expect(phone.toast()).toHaveText('请输入打招呼内容')
  await greeting.getByPlaceholder('请输入打招呼内容').fill('你好，每天都有好价')
  await greeting.getByRole('button', { name: '保存设置' }).tap()
  await expect(greeting.getByText('设置成功')).toBeVisible()
  expect(robot.greeting).toBe('你好，每天都有好价')
  await phone.back()
  await expect(phone.frame('robot-index', 'robot-index-frame').getByText('该功能已开启')).toBeVisible()
})
