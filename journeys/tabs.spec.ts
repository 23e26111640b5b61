import { accountOf, goOnAir, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { cards } from './support/goods'
import { Phone } from './support/phone'
import { haveRobot } from './support/robot'

const [anchor, viewer] = ['13800000003', '13800000004']
test.use({ account: anchor, settings: { carrier: '' } })

/** Opens the app in another tab of the same browser. */
async function openTab({ document, office }: Phone) {
  const page = await document.context().newPage()
  await page.goto('/')
  const phone = new Phone(page, office)
  await phone.started()
  return phone
}

async function logOut(phone: Phone) {
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByRole('button', { name: '设置' }).tap()
  await phone.page('usersite').getByText('退出登录').tap()
}

test('a login as another user in a second tab ends the broadcast in the first one', async ({ phone, page, office }) => {
  const [former, next] = [anchor, viewer].map((mobile) => userByMobile(office, mobile)!)
  const { id } = former.anchor!
  goOnAir(office, { anchor: id, title: '试播', img: '', tag: 5, goods: ['901011', '901031'] })
  await phone.started()
  await phone.open('videolive-mycenter', 'videolive/videolive-mycenter')
  await phone.page('videolive-mycenter').getByRole('button', { name: '继续直播' }).tap()
  const present = () => office.groups.usersIn(`live-${id}`).length
  await expect.poll(present).toBe(1)

  const other = await openTab(phone)
  await logOut(other)
  await expect.poll(present).toBe(0)
  await other.loginBySms(viewer)

  await expect.poll(() => phone.windows()).toEqual(['root'])
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await expect(phone.frame('root', 'user').getByText(next.username)).toBeVisible()
  for (const frame of page.frames()) expect(await frame.content()).not.toContain(former.username)
})

test('a logout closes the pages of the user in other tabs, and stops the robot', async ({ phone, page, office }) => {
  await phone.started()
  await haveRobot(phone, anchor)
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('在线客服').tap()
  await phone.open('address', 'user/address')
  await expect(page.getByLabel('消息')).toBeVisible()

  await logOut(await openTab(phone))
  await expect.poll(() => phone.windows()).not.toContain('address')
  await expect(page.getByLabel('消息')).toBeHidden()
  await expect(phone.frame('root', 'user').getByText('登录/注册')).toBeAttached()
  expect(accountOf(office, userByMobile(office, anchor)!)!.state).toBe('offline')
})

test('the app also works in a seventh tab', async ({ phone }) => {
  // Browsers open no more than six ordinary connections to a server.
  for (let tabs = 1; tabs < 6; tabs++) await openTab(phone)
  const last = await openTab(phone)
  await expect(cards(last.frame('root', 'home')).first()).toBeVisible()
})
