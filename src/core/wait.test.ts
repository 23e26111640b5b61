/*
 * Runs `patiently` on a fake clock that starts at 0, so that `asked` holds the seconds at which
 * each try was made.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { patiently } from './wait'

afterEach(() => vi.useRealTimers())

test('what does not come is asked for ever more rarely, once at a time not for ever, and anew after a tap', async () => {
  const phone = fakePhone()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: 0 })
  const asked: number[] = []
  const tellOutcome = patiently(() => {
    asked.push(Date.now() / 1000)
    tellOutcome(false)
  })
  tellOutcome(false)
  await vi.advanceTimersByTimeAsync(600_000)
  // The pauses are 2, 4, 8, 16 and 32 seconds. The next would be 64, which is over the limit of
  // 60.
  expect(asked).toEqual([2, 6, 14, 30, 62])

  // The user taps several times, and there is still no answer.
  for (let taps = 0; taps < 6; taps++) tellOutcome(false)
  await vi.advanceTimersByTimeAsync(7000)
  // Each tap clears the timer of the one before, so six taps lead to one try.
  expect(asked.slice(5)).toEqual([602, 606])

  phone.facts.connectionType = 'none'
  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked).toHaveLength(7)
})
