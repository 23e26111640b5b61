import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useSmsCode } from './sms-code'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const mobile = '13800000001'
const withoutPuzzle = { 'mobile_verify_code/getCodeSite': { code: 1, msg: '', data: 0 } }
const codes = (calls: { endpoint: string }[]) =>
  calls.filter(({ endpoint }) => endpoint === 'mobile_verify_code/index').length

it.each([
  ['a refusal', { code: 0, msg: '不行', data: '' }],
  ['a lost call', undefined],
])('lets the user request a code again after %s', async (_what, reply) => {
  fakePhone()
  const calls = fakeServer({ ...withoutPuzzle, 'mobile_verify_code/index': reply })
  const sms = useSmsCode()
  expect(await sms.request(mobile)).toBeUndefined()
  await sms.request(mobile)
  expect(codes(calls)).toBe(2)
})

it('allows the next code after a minute, and requests only one after two quick taps', async () => {
  fakePhone()
  const calls = fakeServer({ ...withoutPuzzle, 'mobile_verify_code/index': { code: 1, msg: '', data: '' } })
  const sms = useSmsCode()
  await Promise.all([sms.request(mobile), sms.request(mobile)])
  sms.count()
  await vi.advanceTimersByTimeAsync(59_000)
  await sms.request(mobile)
  expect(codes(calls)).toBe(1)
  await vi.advanceTimersByTimeAsync(1000)
  await sms.request(mobile)
  expect(codes(calls)).toBe(2)
})
