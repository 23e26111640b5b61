import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { storage, textStore } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import {
  keepRobotFor,
  openForUser,
  pelDohasAccreditVux,
  pelDoisLoginOpenTwoVux,
  pelDoisLoginOpenVux,
  pelDologinOutVux,
} from './session'
import { fakeServer, logIn } from './testing'

const second = 1000
const day = 24 * 60 * 60 * second
const now = new Date(2027, 0, 5, 12).getTime()

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  vi.useFakeTimers({ now, toFake: ['Date'] })
  phone = fakePhone({ window: 'goods' })
  logIn()
  storage.set('loginTime', now - day)
  storage.remove('isLoginOpen')
})
afterEach(() => void vi.useRealTimers())

const confirmed = { 'user/userToken': { code: 1, data: { token: 'mine', relationId: 'R', specialId: '' } } }
const checkedAgo = (ms: number) => storage.set('isLoginOpen', { token: 'mine', time: String((now - ms) / second) })

describe('the login gate', () => {
  it.each([
    ['30 days and 23 hours', 31 * day - 3600 * second, true],
    ['31 days', 31 * day, false],
  ])('after %s', async (_age, age, isOpen) => {
    fakeServer(confirmed)
    storage.set('loginTime', now - age)
    expect(await pelDoisLoginOpenVux()).toBe(isOpen)
    expect(phone.windows.includes('login')).toBe(!isOpen)
  })

  it.each([
    ['a check of 59 seconds ago', () => checkedAgo(59 * second), false, 0],
    ['a check of 60 seconds ago', () => checkedAgo(60 * second), false, 1],
    ['a check that must be fresh', () => checkedAgo(second), true, 1],
    ['a check from the future, after the clock was put back', () => checkedAgo(-day), false, 1],
    ['a check of the function that opens nothing', () => pelDoisLoginOpenTwoVux(), false, 2],
  ])('with %s', async (_what, prepare, again, asked) => {
    const calls = fakeServer(confirmed)
    await prepare()
    expect(await pelDoisLoginOpenVux({ again })).toBe(true)
    expect(calls).toHaveLength(asked)
  })

  it('opens the page, and share windows above each other', async () => {
    fakeServer(confirmed)
    await openForUser('user/address', { type: 1 })
    await openForUser('goods/goods-share', { id: 2 })
    expect(phone.opened).toMatchObject([
      { name: 'address', page: 'pelDouserVux/pelDoaddressVux', pageParam: { type: 1 }, reload: true },
      { name: `goods-share${now}` },
    ])
  })

  it('ends a session that the server no longer knows', async () => {
    fakeServer({ 'user/userToken': { code: 1, data: { token: 'of another phone' } } })
    expect(await pelDoisLoginOpenVux()).toBe(false)
    expect(storage.get('token')).toBeUndefined()
    expect(phone.opened).toMatchObject([{ name: 'login' }])
    expect(phone.toasts).toEqual(['登录已失效'])
  })

  it.each([
    ['no reply', undefined, ['网络不给力，请稍后重试']],
    ['a reply that says nothing of the session', { code: 0, msg: '系统繁忙', data: '' }, ['系统繁忙']],
  ])('neither opens nor ends the session after %s', async (_what, reply, toasts) => {
    fakeServer({ 'user/userToken': reply })
    expect(await pelDoisLoginOpenTwoVux()).toBeUndefined()
    expect(await pelDoisLoginOpenVux()).toBe(false)
    expect(storage.get('token')).toBe('mine')
    expect(phone.toasts).toEqual(toasts)
  })

  it('leaves a session alone that began while the server was asked', async () => {
    fakeServer({
      'user/userToken': () => {
        storage.set('token', 'newer')
        return { code: 1, data: { token: 'mine' } }
      },
    })
    expect(await pelDoisLoginOpenVux()).toBe(false)
    expect(storage.get('token')).toBe('newer')
  })
})

it('forgets everything of the user when a session ends, and nothing else: their robot goes on, and is theirs', () => {
  const calls = fakeServer({})
  storage.set('USER', { mobile: '138', nickname: '小鹿' })
  for (const key of ['mobile', 'nickname', 'idCard', 'shopId', 'isLoginOpen']) storage.set(key, 'x')
  storage.set('setting', { base: {} })
  storage.set('robotwxuser', { wx_id: 'wx1' })
  storage.set('robotappKeys', 'secret')
  textStore.set('__robotGreet__', '1')
  textStore.set('__search__', '鞋')

  pelDologinOutVux(false)

  expect(calls).toEqual([])
  const left = ['app:lastUid', 'app:loginTime', 'app:setting', 'text:__search__']
  const robot = ['app:robotappKeys', 'app:robotwxuser', 'text:__robotGreet__']
  expect(Object.keys(localStorage).sort()).toEqual([...left, ...robot].sort())
  expect(phone.events).toMatchObject([{ name: 'loginOutSuccessEvent' }])
  expect(phone.partners.push.deleteAlias).toHaveBeenCalled()
  expect(phone.opened).toEqual([])

  keepRobotFor('7')
  expect(storage.get('robotwxuser')).toBeDefined()
  keepRobotFor('8')
  expect(Object.keys(localStorage).sort()).toEqual(left)
})

describe('the gate before Taobao goods', () => {
  const agent = { agentType: 2, relationId: 'R' }
  const both = { agentChannel: 1, agentSpecial: 1 }

  it.each([
    ['a plain user passes', { agentType: 0 }, both, false, true],
    ['a plain user passes not where the caller insists', { agentType: 0 }, {}, true, false],
    ['an agent without a channel is stopped', { agentType: 2 }, { agentChannel: 1 }, false, false],
    ['an agent with a channel passes', agent, { agentChannel: 1 }, false, true],
    ['an agent without a member id is stopped where one is asked for', agent, both, false, false],
    ['an agent with both passes', { ...agent, specialId: 'S' }, both, false, true],
  ])('%s', async (_who, user, setting, isAccredit, mayBuy) => {
    fakeServer({})
    checkedAgo(second)
    for (const [key, value] of Object.entries(user)) storage.set(key, value)
    storage.set('setting', setting)
    storage.set('USER', { channel_url: 'https://channel.example' })
    expect(await pelDohasAccreditVux(isAccredit)).toBe(mayBuy)
    const popup = { name: 'layer-tao-bao-auth', pageParam: { type: 'shouquan', url: 'https://channel.example' } }
    expect(phone.opened).toMatchObject(mayBuy ? [] : [popup])
  })
})
