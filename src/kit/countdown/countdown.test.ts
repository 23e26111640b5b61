import { effectScope, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { clockParts, reloadWhenOver, useSecondsLeft } from '.'

it.each([
  [3661, ['01', '01', '01']],
  [0, ['00', '00', '00']],
  // A sale may run for days, and the clock has no box for them.
  [100 * 3600, ['100', '00', '00']],
  [undefined, ['--', '--', '--']],
])('shows %s seconds as %j', (seconds, parts) => expect(clockParts(seconds)).toEqual(parts))

it('counts down to 0 and stays there, with one timer for all', () => {
  vi.useFakeTimers({ now: 1_000_000 })
  const scope = effectScope()
  const [left, other] = scope.run(() => [useSecondsLeft(() => 1002), useSecondsLeft(() => '1010')])!
  expect(vi.getTimerCount()).toBe(1)
  vi.advanceTimersByTime(1000)
  expect([left.value, other.value]).toEqual([1, 9])
  vi.advanceTimersByTime(5000)
  expect([left.value, other.value]).toEqual([0, 4])
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})

it('looks for what comes next until there is something, less and less often', async () => {
  vi.useFakeTimers({ now: 1_000_000 })
  const scope = effectScope()
  const end = ref(1002)
  const looks: number[] = []
  scope.run(() =>
    reloadWhenOver(
      useSecondsLeft(() => end.value),
      () => looks.push(Date.now() / 1000),
    ),
  )
  await vi.advanceTimersByTimeAsync(10_000)
  expect(looks).toEqual([1002, 1003, 1005, 1009])
  end.value = 2000
  await vi.advanceTimersByTimeAsync(60_000)
  expect(looks).toHaveLength(4)
  scope.stop()
  vi.useRealTimers()
})
