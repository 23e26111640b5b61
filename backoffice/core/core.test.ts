import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import type { PhoneEvent } from '../phones.ts'
import { phoneAt } from '../testing.ts'
import { isLocked, noteTry } from './attempts.ts'
import { callsFrom } from './callers.ts'
import { editDesign } from './designs.ts'
import { notify } from '../messages/inbox.ts'
import { balance, billsOf, book, points } from '../trade/books.ts'

const start = (mobile = '13800000004') => phoneAt(new Office(), mobile)

it('tells phones by a new stamp that a page design was edited', async () => {
  const { office, get } = start()
  const before = (await get('app_setting/getDivUpdateTime')).data
  editDesign(office, 'home', [{ moduleName: 'Tongzhi' }])
  const after = (await get('app_setting/getDivUpdateTime')).data
  expect(after).toEqual({ ...before, home: expect.any(Number) })
  expect(after.home).not.toBe(before.home)
  const design = { setting: [{ moduleName: 'Tongzhi' }], update_time: after.home }
  expect(await get('app_setting/getCustomPageModel', { type: 3, id: 'home' })).toMatchObject({ code: 1, data: design })
  expect(await get('app_setting/getCustomPageModel', { type: 3, id: 'constructor' })).toMatchObject({ code: 0 })
})

it('keeps messages for a phone that is away, and leaves out what the user switched off', async () => {
  const { office, user, get, post } = start()
  await post('user/privacyAjpush', { type: 'ajpush', dayBurst: '0', site: '2', commission: '0', news: '0', shop: '0' })
  const { data: before } = await get('push_log/getPushDot')
  notify(office, user, { kind: 2, title: '系统通知', content: '今晚维护' })
  notify(office, user, { kind: 3, title: '返利到账', content: '1元' })
  expect(await get('push_log/getPushDot')).toMatchObject({ data: before + 2 })

  const heard: PhoneEvent[] = []
  office.phones.listen(`u${user.uid}`, (event) => heard.push(event))
  expect(heard).toMatchObject([{ name: 'push', data: { title: '系统通知' } }])
})

it('never lets a purse run below nothing', () => {
  const { office, user } = start()
  const has = balance(office, user)
  expect(book(office, user, { purse: 'money', amount: -has - 1, name: '提现' })).toBeUndefined()
  expect(book(office, user, { purse: 'money', amount: -has, name: '提现' })).toMatchObject({ left: 0 })
  expect(billsOf(office, user, 'money')[0]).toMatchObject({ amount: -has, name: '提现' })
  expect(() => book(office, user, { purse: 'money', amount: 0.5, name: '返利' })).toThrow()
})

it('credits a task as often as it counts, and what must be done before only when it was', async () => {
  const { office, user, get } = start()
  const before = points(office, user)
  const claim = async (type: string) => (await get('user_score/taskCenter', { type })).code
  expect([await claim('invite'), await claim('invite'), await claim('invite')]).toEqual([1, 1, 0])
  expect([await claim('wechat'), await claim('sunburn')]).toEqual([0, 0])
  expect(points(office, user) - before).toBe(40)
  office.advance(24 * 60 * 60_000)
  expect(await claim('invite')).toBe(1)
})

it('locks out whoever guesses, and not the owner of what is guessed', () => {
  const office = new Office()
  const isOut = (address: string) => callsFrom(address, () => isLocked(office, 'password:1'))
  for (let guess = 0; guess < 5; guess++) callsFrom('192.0.2.1', () => noteTry(office, 'password:1', false))
  expect([isOut('192.0.2.1'), isOut('192.0.2.2')]).toEqual([true, false])
})
