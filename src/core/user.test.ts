/*
 * Runs `refreshUser` and `toUserRecord` against a fake server and a fake phone, and looks at what
 * ends up in storage. Each test starts with a new phone and a login, so the order of the tests
 * doesn't matter. The replies decide the path: a record is stored, a refusal leads to a check of
 * the session, and a late reply is dropped.
 */
import { beforeEach, expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { fakeServer, logIn } from './testing'
import { refreshUser, toUserRecord } from './user'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone()
  logIn()
})

/**
 * The name contains the three characters that `toUserRecord` strips, so it is stored as 小鹿.
 */
const info = {
  username: '小|鹿?\uE42D',
  agent_now_name: '普通会员',
  mall_agent_now_name: '店长',
  pay_password: 'e10adc',
}

it('stores the user whole and field by field, over what other screens stored, without secrets', async () => {
  storage.set('USER', { shopId: 3, moneyToday: '1' })
  fakeServer({ 'user/getUserInfo': { code: 1, data: info } })
  await refreshUser()
  // `idCard` is empty because the reply has no `id_card`. `moneyToday` survives because the new
  // record is spread over the old one.
  expect(storage.get('USER')).toMatchObject({ username: '小鹿', pay_password: '1', idCard: '', moneyToday: '1' })
  expect(storage.get('username')).toBe('小鹿')
  expect(JSON.stringify(localStorage)).not.toContain('e10adc')
})

it('tells all pages of a new level, and only of that', async () => {
  // The first reply finds no stored level to compare with and the second brings the same one, so
  // only the change from 0 to 1 sends an event.
  const levels = [0, 0, 1].map((agent_type) => ({ code: 1, data: { ...info, agent_type } }))
  fakeServer({ 'user/getUserInfo': () => levels.shift() })
  const told = []
  while (levels.length) {
    await refreshUser()
    told.push(phone.events.length)
  }
  expect(told).toEqual([0, 0, 1])
  expect(phone.events).toEqual([{ name: 'upgradeSuccessful' }])
})

it('has the level of the mall for its agents only', () => {
  expect(toUserRecord(info).mall_agent_now_name).toBe('普通会员')
  expect(toUserRecord({ ...info, is_mall_agent: 1 }).mall_agent_now_name).toBe('店长')
})

const refused = { code: 0, msg: '用户不存在', data: '' }
const busy = { code: 0, msg: '服务器繁忙，请稍后再试', data: '' }

it.each([
  ['ends a session that is over', { code: 1, data: { token: '' } }, undefined],
  ['leaves users of a busy server logged in', busy, 'mine'],
])('%s when their record is refused', async (_what, session, token) => {
  fakeServer({ 'user/getUserInfo': refused, 'user/userToken': session })
  await refreshUser()
  expect(storage.get('token')).toBe(token)
})

it.each([
  ['a record', { code: 1, data: info }],
  ['a refusal', refused],
])('ignores %s that comes after another login', async (_what, reply) => {
  fakeServer({
    'user/getUserInfo': () => {
      // Changes the token while the call is under way. `refreshUser` compares it with the one it
      // read before the call.
      storage.set('token', 'newer')
      return reply
    },
  })
  expect(await refreshUser()).toBeUndefined()
  expect([storage.get('token'), storage.get('USER')]).toEqual(['newer', undefined])
})
