/*
 * Plays both sides of the robot's service: the app's user, who asks for a login and the online
 * status, and the owner of the WeChat account, who agrees, loses the line or removes the robot on
 * their own phone. Both act on one office, so a deed of the owner shows in the next answer to the
 * user. The steps within a test build on each other and can't be reordered.
 */
import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { subscriptions } from '../robot/subscriptions.ts'
import { postsOf } from '../robot/wechat.ts'
import { phoneAt } from '../testing.ts'

/** A user's phone, as the robot's service sees it. */
async function robotPhone(office: Office, mobile: string) {
  const phone = phoneAt(office, mobile)
  const { appKey } = (await phone.get('billing_robot/index')).data
  const json = (response: Response) => response.json()
  // `fields` come last, so a test can replace `app_uid` and pretend to be somebody else while
  // keeping its own `appKey`.
  const ask = (page: string, fields: Record<string, string> = {}) => {
    const body = new URLSearchParams({ appKey, app_uid: String(phone.user.uid), ...fields })
    // `request` may return a response or a promise of one; `Promise.resolve` accepts both.
    return Promise.resolve(phone.request(`/robot-service/apps/ipad_agree/${page}.html`, { method: 'POST', body })).then(
      json,
    )
  }
  return { ...phone, ask, isOnline: async (wxId: string) => (await ask('isOnline', { wxId })).data?.isOnline }
}

/**
 * The QR code is an address that carries the text to scan in its query.
 */
const text = (qrcode: string) => new URL(qrcode).searchParams.get('text')!

/** What the owner of a WeChat account does on their own phone. */
async function owner(office: Office, deed: string, account: string, code = '') {
  const headers = { 'content-type': 'application/json' }
  const body = JSON.stringify({ account, text: code })
  // Only the status matters here: 200 if the deed worked, 400 if nothing was waiting for it.
  return (await phoneAt(office).request(`/partners/wechat/${deed}`, { method: 'POST', headers, body })).status
}

it('holds an account online from the scan until its owner ends that', async () => {
  const office = new Office()
  const phone = await robotPhone(office, '13800000004')
  const { qrcode } = (await phone.ask('login')).data
  expect(await phone.ask('onlineStatus')).toMatchObject({ status: 0, msg: '未扫码' })
  expect(await owner(office, 'agree', 'wx-afei', text(qrcode))).toBe(200)
  expect(await phone.ask('onlineStatus')).toMatchObject({ status: 1, data: { wx_id: 'wx-afei', wxNIckName: '阿飞' } })
  // The first scan has used up the login code, so a second account can't get in with it.
  expect(await owner(office, 'agree', 'wx-xiaoyu', text(qrcode))).toBe(400)

  const logOut = (status: number) => phone.ask('loginOut', { wx_id: 'wx-afei', status: String(status) })
  // Status 2 takes the account offline but keeps its login, so status 3 can bring it back without
  // a new scan.
  await logOut(2)
  expect(await phone.isOnline('wx-afei')).toBe(0)
  expect((await phone.ask('login')).data).toMatchObject({ weapp_robot_status: 2 })
  expect(await logOut(3)).toMatchObject({ status: 1 })

  // After a lost line WeChat asks its owner again.
  await owner(office, 'lose', 'wx-afei')
  expect(await phone.isOnline('wx-afei')).toBe(2)
  // The user can't bring back a lost line alone. It takes the owner's agreement, which needs no
  // code this time.
  expect(await logOut(3)).toMatchObject({ status: 2 })
  await owner(office, 'agree', 'wx-afei')
  expect(await phone.isOnline('wx-afei')).toBe(1)

  await logOut(2)
  // After eight days offline the login can't be resumed. `login` offers a QR code again instead of
  // the state of the robot.
  office.advance(8 * 24 * 60 * 60_000)
  expect(await phone.isOnline('wx-afei')).toBe(8)
  expect(await logOut(3)).toMatchObject({ status: 3 })
  expect((await phone.ask('login')).data).toHaveProperty('qrcode')

  await owner(office, 'remove', 'wx-afei')
  expect(await phone.isOnline('wx-afei')).toBe(3)
})

it('lets nobody near the account of somebody else', async () => {
  const office = new Office()
  const owns = await robotPhone(office, '13800000004')
  await owner(office, 'agree', 'wx-afei', text((await owns.ask('login')).data.qrcode))

  const other = await robotPhone(office, '13800000003')
  // A stranger gets 3, the same answer as for an account that was removed.
  expect(await other.isOnline('wx-afei')).toBe(3)
  const takeBack = { wx_id: 'wx-afei', status: '1' }
  expect(await other.ask('loginOut', takeBack)).toMatchObject({ status: 0 })
  expect(await other.ask('loginOut', { status: '1' })).toMatchObject({ status: 0 })
  // The owner's uid together with the stranger's own `appKey` must not open the account either.
  const pretends = { ...takeBack, app_uid: String(owns.user.uid) }
  expect(await other.ask('loginOut', pretends)).toMatchObject({ status: 0 })
  expect(await owns.isOnline('wx-afei')).toBe(1)
})

it('posts to the Moments of an account that is paid for and online', async () => {
  const office = new Office()
  const phone = await robotPhone(office, '13800000004')
  const image = JSON.stringify([{ url: 'https://a.example/1.jpg', thumb: '' }])
  // Called before each step below, so every refusal shows the next condition that is still unmet:
  // first the subscription, then the login, then the line.
  const send = () =>
    phone.get('billing_robot/sendMuchImgCircleFriends', { wx_id: 'wx-afei', content: '好物', image, keysLink: '口令' })

  expect((await send()).msg).toContain('开通')
  // `end_time` is in seconds. One minute is enough, because this test doesn't advance the clock.
  subscriptions(office)[phone.user.uid] = { end_time: office.seconds() + 60 }
  expect((await send()).msg).toContain('登录微信')
  await owner(office, 'agree', 'wx-afei', text((await phone.ask('login')).data.qrcode))
  expect(await send()).toMatchObject({ code: 1 })
  await owner(office, 'lose', 'wx-afei')
  expect((await send()).msg).toContain('离线')
  // The cast allows passing just the `wxId`. The list must hold exactly one post, which shows that
  // the three refused calls left nothing behind.
  const posts = postsOf(office, { wxId: 'wx-afei' } as Parameters<typeof postsOf>[1])
  expect(posts).toMatchObject([{ text: '好物', pictures: ['https://a.example/1.jpg'], link: '口令' }])
})
