import { beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { CiteBaichuan } from './taobao'
import { fakeServer } from './testing'

const user = { userNick: '小鹿', avatarUrl: '', openId: 'o1', accessToken: 'secret' }

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone()
  const session = {
    uid: 7,
    token: 'mine',
    loginTime: Date.now(),
    isLoginOpen: { time: String(Math.floor(Date.now() / 1000)) },
  }
  for (const [key, value] of Object.entries(session)) storage.set(key, value)
})

it('reports an order that was placed in the pages of Taobao', async () => {
  const calls = fakeServer({
    'goods_details/getBuyLink': { code: 1, data: 'https://item.example' },
    'order_log_get_request/addOrder': { code: 1, msg: '订单已提交' },
  })
  phone.partners.taobao.showLogin = async () => user
  phone.partners.taobao.showTaokeItemByUrl = async () => ({ code: 999, ordercode: 'T1' })
  await CiteBaichuan.showDetail('5')
  expect(calls.at(-1)?.fields).toMatchObject({ goods_order: 'T1', terminal_type: 'app', uid: '7' })
  expect(phone.toasts).toEqual(['订单已提交'])
})

describe('the Taobao login', () => {
  it('is asked for once in each run, and always with force', async () => {
    const showLogin = vi.fn(async () => user)
    phone.partners.taobao.showLogin = showLogin
    for (const force of [false, false, true]) expect(await CiteBaichuan.showLogin({ force })).toBe(true)
    expect(showLogin).toHaveBeenCalledTimes(2)
    expect(JSON.stringify(localStorage)).not.toContain('secret')
  })

  it.each([
    ['ios', true],
    ['android', false],
  ] as const)('with an empty answer on %s succeeds: %s', async (system, isLoggedIn) => {
    phone.facts.systemType = system
    phone.partners.taobao.getUserInfo = async () => user
    expect(await CiteBaichuan.showLogin()).toBe(isLoggedIn)
  })
})
