import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createPull } from './pull'

const refresh = vi.fn(async () => {})
let pull: ReturnType<typeof createPull>

const at = (clientY: number, clientX = 0) => ({ clientX, clientY })
const scrolledTo = (y: number) => vi.stubGlobal('scrollY', y)

beforeEach(() => {
  refresh.mockClear()
  pull = createPull(refresh)
  scrolledTo(0)
})
afterEach(() => void vi.unstubAllGlobals())

test('a pull of exactly a hundred pixels refreshes, though the arrow turns only beyond', async () => {
  pull.start(at(50))
  expect(pull.move(at(150))).toBe(true)
  expect([pull.offset.toFixed(2), pull.isReady]).toEqual(['50.12', false])
  const done = pull.end()
  expect(pull).toMatchObject({ isRefreshing: true, offset: 70 })
  // The page can't be scrolled or pulled during a refresh.
  expect(pull.move(at(300))).toBe(true)
  await done
  expect(refresh).toHaveBeenCalledOnce()
  expect(pull).toMatchObject({ isRefreshing: false, offset: 0 })
})

test('a shorter pull goes back to its rest', async () => {
  pull.start(at(0))
  pull.move(at(99))
  await pull.end()
  expect([refresh.mock.calls.length, pull.offset]).toEqual([0, 0])
})

test.each<[string, () => void]>([
  [
    'on a scrolled page, even once that reaches its top',
    () => {
      scrolledTo(30)
      pull.start(at(0))
      pull.move(at(40))
      scrolledTo(0)
      pull.move(at(200))
    },
  ],
  ['upwards', () => (pull.start(at(200)), pull.move(at(20)))],
  ['sideways', () => (pull.start(at(0)), pull.move(at(110, 300)))],
])('nothing is pulled %s', async (_, drag) => {
  drag()
  expect(pull.offset).toBe(0)
  await pull.end()
  expect(refresh).not.toHaveBeenCalled()
})
