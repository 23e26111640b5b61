import { beforeEach, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { ask, callServer, send } from './ask'
import { fakeServer, logIn } from './testing'

beforeEach(() => {
  fakePhone()
  logIn()
})

const marks = (calls: ReturnType<typeof fakeServer>) => calls.map(({ fields }) => fields.callMark)

it('keeps the mark of a call until an answer has come, whatever proves it', async () => {
  const calls = fakeServer({})
  await send('shop/pay', { id: 1, verifyToken: 'one' })
  await send('shop/pay', { id: 1, verifyToken: 'other' })
  await send('shop/pay', { id: 2 })
  const [first, again, other] = marks(calls)
  expect(again).toBe(first)
  expect(other).not.toBe(first)

  const answered = fakeServer({ 'shop/pay': { code: 0, msg: '余额不足' } })
  await send('shop/pay', { id: 1 })
  await send('shop/pay', { id: 1 })
  expect(marks(answered)[0]).toBe(first)
  expect(marks(answered)[1]).not.toBe(first)
})

it('does again what was taken back meanwhile', async () => {
  const calls = fakeServer({ 'shop/remove': { code: 1 }, 'purse/pay': { code: 1 } })
  await send('shop/add', { id: 1 })
  await send('purse/pay')
  await send('shop/add', { id: 1 })
  await send('shop/remove', { id: 1 })
  await send('shop/add', { id: 1 })
  const [first, again, anew] = marks(calls.filter(({ endpoint }) => endpoint === 'shop/add') as typeof calls)
  expect(again).toBe(first)
  expect(anew).not.toBe(first)
})

it('knows no more when the server is busy than when no answer comes', async () => {
  const answers = [undefined, { code: 0, msg: '服务器繁忙，请稍后再试' }, { code: 1 }]
  const calls = fakeServer({ 'shop/pay': () => answers.shift() })
  for (const _ of [1, 2, 3]) await send('shop/pay')
  expect(new Set(marks(calls)).size).toBe(1)
})

it('keeps the mark of a payment, whatever else is paid meanwhile', async () => {
  const calls = fakeServer({ 'shop/pay': ({ money }) => (money === '10' ? { code: 1 } : undefined) })
  for (const money of [25, 10, 25]) await callServer('shop/pay', { money }, 'POST', { money })
  const [first, , again] = marks(calls)
  expect(again).toBe(first)
})

it('takes a call for a new one after a while', async () => {
  const calls = fakeServer({})
  await send('shop/pay')
  const now = Date.now()
  vi.spyOn(Date, 'now').mockReturnValue(now + 11 * 60_000)
  await send('shop/pay')
  expect(new Set(marks(calls)).size).toBe(2)
})

it('marks nothing that is only read, and leaves no trace of passwords', async () => {
  const calls = fakeServer({})
  await ask('shop/goods')
  expect(marks(calls)).toEqual([undefined])
  await send('user/payPassword', { payPassword: '123456' })
  expect(storage.get('attempts')).toBeUndefined()
})
