import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useRunner } from './runner'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Runs until it has stopped, and tells where, and after how many milliseconds. */
async function run(runner: ReturnType<typeof useRunner>, draw: Promise<number | undefined>) {
  const start = Date.now()
  let end: { place: number | undefined; time: number } | undefined
  void runner.run(draw).then((place) => (end = { place, time: Date.now() - start }))
  await vi.advanceTimersByTimeAsync(60_000)
  return end
}

const later = (place: number | undefined, ms: number) =>
  new Promise<number | undefined>((resolve) => setTimeout(() => resolve(place), ms))

it('comes to rest on the prize that was drawn, and goes on from there', async () => {
  const runner = useRunner(8)
  // Thirty-one steps end on the seventh place.
  expect(await run(runner, later(6, 300))).toEqual({ place: 6, time: 2450 })
  expect(await run(runner, later(5, 300))).toMatchObject({ place: 5 })
  expect(await run(runner, later(0, 300))).toMatchObject({ place: 0 })
  expect(runner.lit.value).toBe(0)
})

it('keeps running until it is known what was drawn', async () => {
  const runner = useRunner(8)
  const end = await run(runner, later(3, 9000))
  expect(end).toMatchObject({ place: 3 })
  expect(end!.time).toBeGreaterThan(10_000)
  expect(await run(runner, later(undefined, 5000))).toMatchObject({ place: undefined })
  // Nothing looks as if it had been won.
  expect(runner.lit.value).toBe(-1)
})
