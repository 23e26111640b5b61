import { beforeEach, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { sendSurely } from './ask'
import { watchOwed } from './owed'
import { fakeServer, logIn } from './testing'

const call = 'order_log_get_request/addOrder'

let phone: ReturnType<typeof fakePhone>

/** Somebody has ordered something without a connection, and closes the app. */
beforeEach(async () => {
  phone = fakePhone()
  logIn()
  phone.facts.connectionType = 'none'
  void sendSurely(call, { goods_order: 'T1' })
  await vi.waitFor(() => expect(phone.events).toEqual([{ name: 'unanswered' }]))
  const kept = { ...localStorage }
  phone = fakePhone()
  Object.assign(localStorage, kept)
})

const answered = () => vi.waitFor(() => expect(phone.events).toContainEqual({ name: 'unanswered' }))

it('is sent at the next start, and with one mark until an answer has come', async () => {
  const answers = [undefined, { code: 0 }]
  const calls = fakeServer({ [call]: () => answers.shift() })
  watchOwed()
  await answered()
  phone.events.length = 0
  phone.tell('online')
  await answered()
  phone.tell('online')
  expect(calls).toMatchObject([{ fields: { goods_order: 'T1', uid: '7' } }, {}])
  expect(calls[1].fields.callMark).toBe(calls[0].fields.callMark)
})

it('waits for the user who owes it', async () => {
  const calls = fakeServer({ [call]: { code: 1 } })
  storage.set('uid', 8)
  watchOwed()
  expect(calls).toEqual([])
  storage.set('uid', 7)
  phone.tell('loginSuccessEvent')
  await answered()
  expect(calls).toHaveLength(1)
})

it('is owed to whoever began it, though their session has ended meanwhile', async () => {
  phone.host.lastUser = () => '7'
  const calls = fakeServer({ [call]: ({ uid }) => ({ code: uid ? 1 : 401 }) })
  storage.remove('uid')
  storage.remove('owed')
  await sendSurely(call, { goods_order: 'T2' })
  logIn()
  watchOwed()
  await answered()
  expect(calls.at(-1)).toMatchObject({ fields: { goods_order: 'T2', uid: '7' } })
})

it('ends with the time for which the server knows its mark', () => {
  const calls = fakeServer({})
  const now = Date.now()
  vi.spyOn(Date, 'now').mockReturnValue(now + 31 * 86_400_000)
  watchOwed()
  expect(calls).toEqual([])
})
