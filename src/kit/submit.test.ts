/*
 * Uses fake timers to test the lock that each id holds while its action runs and for a short rest
 * afterwards.
 */
import { expect, it, vi } from 'vitest'
import { secondTap, useOnceEach } from './submit'

it('does something with each thing that is tapped, once for two quick taps', async () => {
  vi.useFakeTimers()
  const { busy, once } = useOnceEach()
  const done: string[] = []
  const tap = (name: string) => once(name, () => vi.advanceTimersByTimeAsync(100).then(() => done.push(name)))

  await Promise.all([tap('A'), tap('B'), tap('A')])
  // Both actions have ended, but their ids stay until the rest is over.
  expect([...busy]).toEqual(['A', 'B'])
  await tap('A')
  expect(done).toEqual(['A', 'B'])

  await vi.advanceTimersByTimeAsync(secondTap)
  await tap('A')
  expect(done).toEqual(['A', 'B', 'A'])
  vi.useRealTimers()
})
