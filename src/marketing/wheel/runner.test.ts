/*
 * Runs the light on fake time, so that runs of many seconds end at once and their exact length can
 * be checked.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useRunner } from './runner'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Lets the light run until it stops. Returns the index where it stopped, and the time in milliseconds. */
async function run(runner: ReturnType<typeof useRunner>, draw: Promise<number | undefined>) {
  const start = Date.now()
  // Stays `undefined` if the light is still running after 60 seconds, unlike a run that ended
  // without a prize.
  let end: { index: number | undefined; time: number } | undefined
  void runner.run(draw).then((index) => (end = { index, time: Date.now() - start }))
  await vi.advanceTimersByTimeAsync(60_000)
  return end
}

const later = (index: number | undefined, ms: number) =>
  new Promise<number | undefined>((resolve) => setTimeout(() => resolve(index), ms))

it('stops at the drawn prize, and starts from there the next time', async () => {
  // The pauses add up to 910 ms for steps 1 to 19, 40 for step 20 and 1500 for steps 21 to 30.
  const runner = useRunner(8)
  // 31 steps end at index 6.
  expect(await run(runner, later(6, 300))).toEqual({ index: 6, time: 2450 })
  expect(await run(runner, later(5, 300))).toMatchObject({ index: 5 })
  expect(await run(runner, later(0, 300))).toMatchObject({ index: 0 })
  expect(runner.litIndex.value).toBe(0)
})

it('keeps running until the server has drawn a prize', async () => {
  const runner = useRunner(8)
  const end = await run(runner, later(3, 9000))
  expect(end).toMatchObject({ index: 3 })
  // The light repeats step 20 every 40 ms until the draw at 9000 ms. The ten slowing steps after
  // it take 1500 ms more.
  expect(end!.time).toBeGreaterThan(10_000)
  expect(await run(runner, later(undefined, 5000))).toMatchObject({ index: undefined })
  // No prize is lit.
  expect(runner.litIndex.value).toBe(-1)
})
