import { beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { useOptimistic } from './optimistic'

beforeEach(() => void fakePhone())

/** A server that answers when it is told to. */
function slowServer() {
  const calls: { wish: number; answer: (isGood: boolean) => void }[] = []
  const save = (wish: number) => new Promise<boolean>((answer) => void calls.push({ wish, answer }))
  return { calls, save, last: () => calls.at(-1)! }
}

it('shows each wish at once, and sends the last one after the answer to the first', async () => {
  const { calls, save, last } = slowServer()
  const count = useOptimistic<number>('count', 1, save)
  const saved = Promise.all([2, 3, 4].map((wish) => count.want(wish)))
  expect(count.wanted.value).toBe(4)
  count.learn(1)
  last().answer(true)
  await vi.waitFor(() => expect(calls.map(({ wish }) => wish)).toEqual([2, 4]))
  last().answer(true)
  await saved
  expect(count.wanted.value).toBe(4)
})

it('takes back what is refused, unless something else is wanted by then', async () => {
  const { calls, save, last } = slowServer()
  const count = useOptimistic<number>('count', 1, save)
  const saved = count.want(9)
  void count.want(2)
  last().answer(false)
  await vi.waitFor(() => expect(calls).toHaveLength(2))
  last().answer(true)
  await saved
  const refused = count.want(9)
  last().answer(false)
  await refused
  expect(count.wanted.value).toBe(2)
})
