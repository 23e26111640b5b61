import { expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useSave } from './save'

const good = { code: 1, msg: '保存成功', data: '' }

it('sends once, tells the answer, and closes after the user has read it', async () => {
  vi.useFakeTimers()
  const phone = fakePhone()
  const calls = fakeServer({ 'user/alipay': good })
  const done = vi.fn()
  const { save } = useSave('user/alipay', () => ({ alipay: 'a' }), { done })
  const saved = Promise.all([save(), save()])
  await vi.advanceTimersByTimeAsync(500)
  await save()
  expect(done).toHaveBeenCalledOnce()
  expect(phone.closed).toEqual([])
  await vi.advanceTimersByTimeAsync(500)
  await saved
  expect(phone).toMatchObject({ closed: [''], toasts: ['保存成功'] })
  expect(calls).toHaveLength(1)
  vi.useRealTimers()
})

it.each([
  ['a refusal', { ...good, code: 0, msg: '验证码错误' }, true, '验证码错误'],
  ['an answer that isn’t good enough', good, false, '保存成功'],
  ['a lost call', undefined, true, '网络不给力，请稍后重试'],
])('stays open after %s, and can be sent again', async (_, reply, isGood, toast) => {
  const phone = fakePhone()
  const calls = fakeServer({ 'user/alipay': reply })
  const { save, isBusy } = useSave('user/alipay', () => ({}), { done: () => isGood, stay: 0 })
  await save()
  expect(isBusy.value).toBe(false)
  await save()
  expect(calls).toHaveLength(2)
  expect(phone).toMatchObject({ closed: [], toasts: [toast, toast] })
})
