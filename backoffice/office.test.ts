/*
 * Checks that work which is due gets done, whether the timers move the office's clock or a test
 * does.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { keepTime, Office, ordersOf, userByMobile } from './index.ts'

const hour = 60 * 60_000

afterEach(() => void vi.useRealTimers())

it.each([
  ['by itself', (_: Office, ms: number) => vi.advanceTimersByTimeAsync(ms)],
  ['when a test moves the clock', (office: Office, ms: number) => office.advance(ms)],
])('runs everything that is due as time passes %s', async (_, pass) => {
  // The fake timers must be in place before `keepTime` starts, or advancing them would not drive
  // the office.
  vi.useFakeTimers()
  const office = new Office()
  const paid = ordersOf(office, userByMobile(office, '13800000004')!).find(({ state }) => state === 'paid')!
  keepTime(office)
  const before = office.now()
  await pass(office, 3 * hour)
  expect([paid.state, office.now() - before]).toEqual(['shipped', 3 * hour])
})
