import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { storage, type Plain } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDologinCommonVux, pelDouploadUserVux } from './flow'
import type { OutsideRecord, PhoneRecord } from './record'
import { pelDostorageUserInfoVux } from './session'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Waits until everything that a step has started is done. */
async function finished<T>(step: Promise<T>): Promise<T> {
  await vi.advanceTimersByTimeAsync(3000)
  return step
}

const session = { uid: 7, token: 'new' }
const byCode: PhoneRecord = { type: 'loginCode', mobile: '13800000001', code: '123456', inviteCode: '' }
const byWechat: OutsideRecord = {
  ...byCode,
  type: 'wechat',
  binType: 'wechat',
  username: '小雨点',
  avatar: '',
  sex: 2,
  unionid: 'wx1',
  accessToken: 'proof',
  status: 1,
  passWord: '',
}

const newNumber = { code: 3, msg: '', data: { mobile: byCode.mobile, verifyToken: 'mine' } }
const done = { code: 1, msg: '', data: session }
const verified = { code: 1, msg: '', data: '' }
const refused = { code: 0, msg: '不行', data: '' }

interface Case {
  step?: () => Promise<boolean | undefined>
  /** The setting that says whether new users name their inviter. */
  inviteCode?: string
  server: Record<string, Plain>
  isLoggedIn: boolean | undefined
  opened?: Plain[]
  stored?: string
}

const withWechat = () => pelDologinCommonVux(byWechat)
const toKnownNumber = () => pelDologinCommonVux({ ...byWechat, isuser: 1 })
const bind = () => pelDouploadUserVux(byWechat)
const invitation = (record: Plain) => [{ name: 'user-invitation', pageParam: record }]

it.each<[string, Case]>([
  ['a known number logs in', { server: { 'user/fastLogin': done }, isLoggedIn: true, stored: 'new' }],
  ['a success without a session is no login', { server: { 'user/fastLogin': verified }, isLoggedIn: false }],
  ['a disabled user is not logged in', { server: { 'user/fastLogin': { ...refused, code: 2 } }, isLoggedIn: false }],
  ['a call without an answer is no refusal', { server: {}, isLoggedIn: undefined }],
  [
    'the user of a new number is asked for their inviter, and the verify token is kept',
    {
      inviteCode: '2',
      server: { 'user/fastLogin': newNumber },
      isLoggedIn: undefined,
      opened: invitation({ mobile: byCode.mobile, verifyToken: 'mine' }),
    },
  ],
  [
    'a new number is registered at once if the operator doesn’t ask for inviters',
    { server: { 'user/fastLogin': newNumber, 'user/register': done }, isLoggedIn: true, stored: 'new' },
  ],
  [
    'a registration without a session is no login',
    { server: { 'user/fastLogin': newNumber, 'user/register': verified }, isLoggedIn: false },
  ],
  [
    'the user of a new outside account is asked for their inviter after the number was verified',
    {
      step: withWechat,
      inviteCode: '1',
      server: { 'user/thirdPartyVerif': verified },
      isLoggedIn: undefined,
      opened: invitation({ type: 'wechat', accessToken: 'proof' }),
    },
  ],
  [
    'an outside account is bound to a known number without that question',
    {
      step: toKnownNumber,
      inviteCode: '1',
      server: { 'user/thirdPartyVerif': verified, 'user_bind/bindRequest': done },
      isLoggedIn: true,
      stored: 'new',
    },
  ],
  [
    'a number is also known if its code was requested on an earlier page',
    {
      step: withWechat,
      inviteCode: '1',
      server: { 'user/thirdPartyVerif': { ...verified, data: { isuser: 1 } }, 'user_bind/bindRequest': done },
      isLoggedIn: true,
      stored: 'new',
    },
  ],
  ['a wrong code opens no page', { step: withWechat, server: { 'user/thirdPartyVerif': refused }, isLoggedIn: false }],
  [
    'an unknown outside account needs a phone number, which may be stored on the phone',
    {
      step: bind,
      server: { 'user_bind/bind': { ...refused, data: 1 } },
      isLoggedIn: false,
      opened: [{ name: 'login-phone', pageParam: { unionid: 'wx1', mobile: '13900000000' } }],
    },
  ],
  [
    'an outside account of another user is not bound',
    {
      step: bind,
      server: { 'user_bind/bind': { ...refused, data: 4 } },
      isLoggedIn: false,
      opened: [{ name: 'hint' }],
    },
  ],
  [
    'a binding doesn’t change the session',
    { step: bind, server: { 'user_bind/bind': verified }, isLoggedIn: false, stored: undefined },
  ],
])(
  '%s',
  async (_what, { step = () => pelDologinCommonVux(byCode), inviteCode = '0', server, isLoggedIn, opened, stored }) => {
    const phone = fakePhone({ window: 'login-phone' })
    storage.set('setting', { register: { inviteCode } })
    storage.set('shanYanPhoneNumber', '13900000000')
    fakeServer(server)
    expect(await finished(step())).toBe(isLoggedIn)
    expect(phone.opened).toMatchObject(opened ?? [])
    expect(storage.get('token')).toBe(stored)
  },
)

it.each([
  ['the window that opened the login', ['root', 'goods-details5', 'login', 'login-phone'], 'goods-details5'],
  ['the window in which a code was scanned', ['root', 'circle', 'login-phone'], 'circle'],
  ['no window if there was no login window', ['root', 'task'], undefined],
])('sends the events of the login, and then returns to %s', async (_where, windows, returnsTo) => {
  const phone = fakePhone({ window: windows.at(-1) })
  phone.windows = windows
  // This key is left over from a login that the user has cancelled.
  storage.set('closeToYeMian', 'root')
  fakeServer({})
  phone.host.closeToWin = (name) => void phone.closed.push(`${name} after ${phone.events.length} events`)
  await finished(pelDostorageUserInfoVux(session))
  expect(phone.events.map(({ name }) => name)).toEqual(['loginSuccessEvent', 'registersuccess'])
  expect(phone.closed).toEqual(returnsTo ? [`${returnsTo} after 2 events`] : [])
  expect(storage.get('closeToYeMian')).toBeUndefined()
})

it.each([
  ['the later login counts', 'later'],
  ['the earlier login counts if the server has handled it last', 'new'],
])('if the answer to a login comes after another login, %s', async (_which, known) => {
  const phone = fakePhone({ window: 'login-phone' })
  phone.host.isOpen = () => false
  fakeServer({
    'user/fastLogin'() {
      for (const [key, value] of Object.entries({ uid: 7, token: 'later', loginTime: Date.now() }))
        storage.set(key, value)
      return done
    },
    'user/userToken': ({ token }) => ({ code: 1, data: { token: token === known ? token : '' } }),
  })
  await finished(pelDologinCommonVux({ ...byCode, code: '654321' }))
  expect(storage.get('token')).toBe(known)
})
