import { beforeEach, expect, test, vi } from 'vitest'
import { Ways } from './ways'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout'] })
  vi.stubGlobal('requestIdleCallback', (run: () => void) => run())
})

test('knows from the last time where a tap leads, and what the window there opens by itself', () => {
  const ways = new Ways()
  expect(ways.touch('home', 'card')).toEqual([])
  ways.go('home', 'orders-win')
  ways.go('orders-win', 'orders-frame')

  const later = new Ways()
  expect(later.touch('home', 'card')).toEqual(['orders-win', 'orders-frame'])
  expect(later.touch('home', 'other')).toEqual([])
  expect(later.touch('search', 'card')).toEqual([])
})

test('takes nothing for the end of a way that opens by itself long after a touch', () => {
  const ways = new Ways()
  ways.touch('home', 'card')
  vi.advanceTimersByTime(3000)
  ways.go('home', 'advert')
  expect(ways.touch('home', 'card')).toEqual([])
})
