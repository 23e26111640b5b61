import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'

const server = Date.UTC(2027, 0, 5, 8)

beforeEach(() => {
  fakePhone()
  vi.resetModules()
  vi.useFakeTimers({ toFake: ['Date'] })
})
afterEach(() => vi.useRealTimers())

/** Calls take 300 ms there and 400 back; `fast` is how far the phone's clock is ahead. */
async function call(fast: number, moment: number) {
  const { learnServerTime, serverNow } = await import('./clock')
  vi.setSystemTime(moment + fast + 700)
  learnServerTime(new Date(moment + 300).toUTCString(), moment + fast)
  return serverNow() - (moment + 700)
}

it.each([0, 700, 3_600_000, -90_000])(
  'brings a phone whose clock is %i ms fast close to the time of the server, and never ahead of it',
  async (fast) => {
    let error = NaN
    for (let ms = 0; ms < 5000; ms += 730) error = await call(fast, server + ms)
    expect(error).toBeLessThanOrEqual(0)
    expect(error).toBeGreaterThan(-1700)
  },
)

it('follows a clock that is put right', async () => {
  await call(3_600_000, server)
  expect(Math.abs(await call(0, server + 5000))).toBeLessThan(1700)
})
