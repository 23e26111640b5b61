import { beforeEach, expect, test, vi } from 'vitest'
import { NextPages } from './next-pages'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout'] })
  vi.stubGlobal('requestIdleCallback', (run: () => void) => run())
})

test('remembers which window a tap has opened, and its content', () => {
  const pages = new NextPages()
  expect(pages.after('home', 'card')).toEqual([])
  pages.learn('home', 'orders-win')
  pages.learn('orders-win', 'orders-frame')

  const later = new NextPages()
  expect(later.after('home', 'card')).toEqual(['orders-win', 'orders-frame'])
  expect(later.after('home', 'other')).toEqual([])
  expect(later.after('search', 'card')).toEqual([])
})

test('ignores a page that opens long after a touch', () => {
  const pages = new NextPages()
  pages.after('home', 'card')
  vi.advanceTimersByTime(3000)
  pages.learn('home', 'advert')
  expect(pages.after('home', 'card')).toEqual([])
})
