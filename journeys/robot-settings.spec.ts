import { accountOf, postsOf, userByMobile } from '../backoffice/index.ts'
import { groupsOf, membersOf } from '../backoffice/robot/wechat.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'
import { haveRobot } from './support/robot'

const account = '13800000004'

test.use({ account })

/** Opens one of the robot's features from its home. */
async function openFeature(phone: Phone, name: string, window: string) {
  await phone.frame('robot-index', 'robot-index-frame').getByRole('button', { name }).tap()
  return phone.page(window)
}

async function openRobot(phone: Phone) {
  await phone.page('root').getByText('我的', { exact: true }).tap()
  await phone.frame('root', 'user').getByText('云发单', { exact: true }).tap()
}

/** Ticks rows of a picker by their indexes, and saves them. Returns their names. */
async function pick(phone: Phone, window: string, ...indexes: number[]) {
  const picker = phone.page(window)
  const names = []
  for (const index of indexes) {
    const row = picker.getByRole('checkbox').nth(index)
    names.push((await row.getAttribute('aria-label'))!)
    await row.tap()
  }
  await picker.getByRole('button', { name: '保存设置' }).tap()
  await expect.poll(() => phone.windows()).not.toContain(window)
  return names
}

test('a user sets what the robot forwards and which friends it excludes, and finds the settings after a restart', async ({
  phone,
  office,
}) => {
  await phone.started()
  await haveRobot(phone, account)
  await openRobot(phone)

  const smart = await openFeature(phone, '智能云发单', 'robot-intell-billing')
  await smart.getByRole('switch').tap()
  await smart.getByRole('button', { name: '添加群' }).tap()
  const groups = await pick(phone, 'robot-select-group', 0, 2, 3)
  await expect(smart.getByText('(3/5)')).toBeVisible()
  await smart.getByRole('button', { name: `移除${groups[1]}` }).tap()
  await expect(smart.getByText('(2/5)')).toBeVisible()
  await phone.back()

  const custom = await openFeature(phone, '自定义群发单', 'robot-manual-billing')
  await custom.getByRole('switch').tap()
  await expect(custom.getByRole('button', { name: '指定人' })).toBeDisabled()
  await custom.getByRole('button', { name: '添加群' }).tap()
  const picker = phone.page('robot-select-group')
  await picker.getByRole('checkbox').nth(1).tap()
  await picker.getByRole('checkbox').nth(4).tap()
  await expect(phone.toast()).toHaveText('最多选择1个群')
  await picker.getByRole('button', { name: '保存设置' }).tap()
  await custom.getByRole('button', { name: '指定人' }).tap()
  const people = await pick(phone, 'robot-select-user', 0, 1)
  await custom.getByRole('button', { name: '指定群' }).tap()
  await pick(phone, 'robot-select-group', 5)
  await expect(custom.getByText('(1/5)')).toBeVisible()
  await phone.back()

  const circle = await openFeature(phone, '一键发圈', 'robot-manual-circle')
  await circle.getByRole('button', { name: '选择好友' }).tap()
  const [friend] = await pick(phone, 'robot-select-buddy', 6)
  await expect(circle.getByText(friend)).toBeVisible()

  await phone.restart()
  await phone.started()
  await openRobot(phone)
  const home = phone.frame('robot-index', 'robot-index-frame')
  await expect(home.getByText('该功能已开启')).toHaveCount(2)
  await openFeature(phone, '智能云发单', 'robot-intell-billing')
  await expect(smart.getByText(groups[2])).toBeVisible()
  await expect(smart.getByText(groups[1])).toBeHidden()

  // If the server refuses, a toast shows the reason and the switch keeps its state.
  office.faults.refuse('billing_robot/noticeWxGroupSetNew', { code: 0, msg: '系统维护中', data: '' })
  await smart.getByRole('switch').tap()
  await expect(phone.toast()).toHaveText('系统维护中')
  await expect(smart.getByRole('switch')).toBeChecked()
  await smart.getByRole('button', { name: '云发单首页' }).tap()
  await openFeature(phone, '自定义群发单', 'robot-manual-billing')
  for (const name of people) await expect(custom.getByText(name)).toBeVisible()
  await phone.back()
  await openFeature(phone, '一键发圈', 'robot-manual-circle')
  await expect(circle.getByText(friend)).toBeVisible()

  office.advance(3 * 24 * 60 * 60_000)
  const posts = postsOf(office, accountOf(office, userByMobile(office, account)!)!)
  expect(new Set(posts.map(({ group }) => group)).size).toBeGreaterThan(1)
})

test('the last change is saved even if the user leaves at once, and a refusal is shown', async ({ phone, office }) => {
  await phone.started()
  const robot = await haveRobot(phone, account)
  await openRobot(phone)
  const home = phone.frame('robot-index', 'robot-index-frame')
  const smart = await openFeature(phone, '智能云发单', 'robot-intell-billing')
  await smart.getByRole('switch').tap()
  await smart.getByRole('button', { name: '添加群' }).tap()
  const groups = await pick(phone, 'robot-select-group', 0, 1, 2)
  await expect(smart.getByText('(3/5)')).toBeVisible()

  office.faults.delay('billing_robot/noticeWxGroupSetNew', 800)
  for (const group of groups.slice(1)) await smart.getByRole('button', { name: `移除${group}` }).tap()
  await phone.back()
  await expect.poll(() => robot.forwards?.smart?.to).toHaveLength(1)

  office.faults.refuse('billing_robot/noticeWxGroupSetNew', { code: 0, msg: '系统维护中', data: '' })
  await openFeature(phone, '智能云发单', 'robot-intell-billing')
  await smart.getByRole('switch').tap()
  await phone.back()
  await expect(home.getByText('该功能已开启')).toBeHidden()
  await expect(phone.toast()).toHaveText('系统维护中')
  await expect(home.getByText('该功能已开启')).toBeVisible()

  // As if another phone had switched the feature off.
  delete robot.forwards
  await openFeature(phone, '一键发圈', 'robot-manual-circle')
  await phone.back()
  await expect(home.getByText('该功能已开启')).toBeHidden()
})

test('a user who chooses the source group again begins anew, and the robot forwards nothing until then', async ({
  phone,
}) => {
  await phone.started()
  const robot = await haveRobot(phone, account)
  const [source, target] = groupsOf(robot)
  robot.forwards = { custom: { from: [membersOf(source)[0].id], to: [target.id], since: 0 } }
  await openRobot(phone)
  const custom = await openFeature(phone, '自定义群发单', 'robot-manual-billing')
  await expect(custom.getByText('(1/5)')).toHaveCount(2)
  await custom.getByRole('button', { name: '添加群' }).tap()
  await pick(phone, 'robot-select-group', 0)
  await expect(custom.getByText('(0/5)')).toHaveCount(2)
  await expect.poll(() => robot.forwards?.custom).toBeUndefined()
})

test('changes from another phone show on this one', async ({ phone, lend }) => {
  await phone.started()
  await haveRobot(phone, account)
  await openRobot(phone)
  const circle = await openFeature(phone, '一键发圈', 'robot-manual-circle')
  await circle.getByRole('button', { name: '选择好友' }).tap()
  const [friend] = await pick(phone, 'robot-select-buddy', 6)
  await expect(circle.getByText(friend)).toBeVisible()
  await phone.back()
  const smart = await openFeature(phone, '智能云发单', 'robot-intell-billing')
  await smart.getByRole('switch').tap()
  await smart.getByRole('button', { name: '添加群' }).tap()
  await pick(phone, 'robot-select-group', 0)
  await phone.back()
  const home = phone.frame('robot-index', 'robot-index-frame')
  await expect(home.getByText('该功能已开启')).toBeVisible()

  const other = await lend(account)
  await other.started()
  await haveRobot(other, account)
  await openRobot(other)
  await expect((await openFeature(other, '一键发圈', 'robot-manual-circle')).getByText(friend)).toBeVisible()
  await other.back()
  const otherHome = other.frame('robot-index', 'robot-index-frame')
  await otherHome.getByRole('button', { name: '退出登录' }).tap()
  await expect(otherHome.getByText('离线')).toBeVisible()

  await home.getByRole('button', { name: '智能打招呼' }).tap()
  await expect(home.getByText('离线')).toBeVisible()
  await expect(home.getByText('该功能已开启')).toBeHidden()
})
