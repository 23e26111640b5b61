import { afterEach, expect, it, vi } from 'vitest'
import { watchShaking } from './shaking'

afterEach(() => void vi.useRealTimers())

it('tells a shake from a walk and from a knock, and counts it once', () => {
  vi.useFakeTimers()
  const shaken = vi.fn()
  watchShaking(shaken)
  const move = (...strengths: number[]) => {
    for (const x of strengths) {
      dispatchEvent(Object.assign(new Event('devicemotion'), { acceleration: { x, y: 0, z: 1 } }))
      vi.advanceTimersByTime(100)
    }
  }
  move(4, -6, 5, -7, 4, -6)
  move(40)
  vi.advanceTimersByTime(2000)
  expect(shaken).not.toHaveBeenCalled()
  move(20, -22, 25, -20, 21, -24, 20)
  expect(shaken).toHaveBeenCalledTimes(1)
})
