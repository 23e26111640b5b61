import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { logIn } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useLogin } from './useLogin'

type Reply = Record<string, unknown>

const wechat = { wx_id: 'wx1', wxAvatar: '', wxNIckName: '小雨' }
const code = { status: 1, data: { qrcode: 'https://a.example/code.png' } }
const unscanned = { status: 0, msg: '未扫码' }

let phone: ReturnType<typeof fakePhone>
/** The answers of the robot's service, by the name of the call. A call without an entry never gets an answer. */
let service: Record<string, (() => Reply | Promise<Reply>) | undefined>
const asked: string[] = []

beforeEach(() => {
  vi.useFakeTimers()
  phone = fakePhone()
  logIn()
  asked.length = 0
  vi.stubGlobal('fetch', async (address: string) => {
    const call = /(\w+)\.html/.exec(address)![1]
    asked.push(call)
    const answer = service[call]
    return answer ? Response.json(await answer()) : new Promise(() => {})
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function start() {
  const reported = { accounts: [] as string[], online: [] as boolean[] }
  const window = useLogin({
    user: () => undefined,
    onAccount: ({ wx_id }) => void reported.accounts.push(wx_id),
    onEntered: (isOnline) => void reported.online.push(isOnline),
  })
  return { ...window, reported }
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

it('shows the QR code until it is scanned, even if calls get no answer', async () => {
  service = { login: () => code }
  const { login, getQrcode, reported } = start()
  void getQrcode()
  await pass(10)
  expect(login).toMatchObject({ step: 'scanning', code: code.data.qrcode })
  service.onlineStatus = () => unscanned
  await pass(20)
  service.onlineStatus = () => ({ status: 1, data: wechat })
  await pass(5)
  expect(reported).toEqual({ accounts: ['wx1'], online: [true] })
  expect(login.step).toBe('closed')
  const before = asked.length
  await pass(200)
  expect(asked).toHaveLength(before)
})

it('stops asking once the QR code has expired, and starts again when the user refreshes it', async () => {
  service = { login: () => code, onlineStatus: () => unscanned }
  const { login, getQrcode } = start()
  void getQrcode()
  await pass(130)
  expect(login.step).toBe('expired')
  const before = asked.length
  await pass(60)
  expect(asked).toHaveLength(before)
  void getQrcode()
  await pass(100)
  expect(login.step).toBe('scanning')
})

it('logs an account out again when the login is cancelled, also one that is reported after the window was closed', async () => {
  let report = (_reply: Reply) => {}
  service = {
    login: () => code,
    onlineStatus: () => new Promise((resolve) => (report = resolve)),
    loginOut: () => ({ status: 1 }),
  }
  const { login, getQrcode, close, reported } = start()
  void getQrcode()
  await pass(1)
  close()
  report({ status: 1, data: wechat })
  await pass(0)
  expect(login.step).toBe('entering')
  close()
  await pass(5)
  expect(reported).toEqual({ accounts: ['wx1'], online: [false] })
  expect(asked.at(-1)).toBe('loginOut')
})

it('shows an account as online when its logout was lost', async () => {
  service = { login: () => ({ status: 1, data: wechat }), loginOut: () => ({ status: 0, msg: '系统维护' }) }
  const { getQrcode, close, reported } = start()
  void getQrcode()
  await pass(0)
  close()
  await pass(5)
  expect(reported.online).toEqual([true])
  expect(phone.toasts).toEqual(['系统维护'])
})

it.each<[string, (window: ReturnType<typeof start>) => unknown]>([
  ['closes the window', ({ close }) => close()],
  ['lets the time pass', () => pass(120)],
])('cancels a login that has to be confirmed when the user %s', async (_what, end) => {
  let report = (_reply: Reply) => {}
  service = { onlineStatus: () => new Promise((resolve) => (report = resolve)), loginOut: () => ({ status: 1 }) }
  const window = start()
  void window.confirm('请在手机微信上确认登录')
  await pass(1)
  await end(window)
  expect(asked).toContain('loginOut')
  report({ status: 1, data: wechat })
  await pass(5)
  expect(window.login.step).toBe('closed')
  expect(window.reported).toEqual({ accounts: [], online: [false] })
})

it.each<[string, Reply, Reply | undefined, string]>([
  ['a code that is refused', { status: 0, msg: '系统维护' }, undefined, '系统维护'],
  ['a login that fails', code, { status: 0, msg: '账号异常' }, '账号异常'],
])('shows the reason when the login fails: %s', async (_what, first, then, text) => {
  service = { login: () => first, onlineStatus: then && (() => then) }
  const { login, getQrcode } = start()
  void getQrcode()
  await pass(1)
  expect(login.step).toBe('closed')
  expect(phone.toasts).toEqual([text])
})

it('shows the state of an account that the service already has', async () => {
  service = { login: () => ({ status: 1, data: { ...wechat, weapp_robot_status: 2 } }) }
  const { getQrcode, reported } = start()
  void getQrcode()
  await pass(2)
  expect(reported).toEqual({ accounts: ['wx1'], online: [false] })
})
