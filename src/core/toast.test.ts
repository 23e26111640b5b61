import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { toast } from './toast'

const shown = () => [...document.querySelectorAll('.toast-hint')].map((box) => box.textContent)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  toast.hide()
  vi.useRealTimers()
})

it('shows one toast at a time, each for its own time', () => {
  toast.success('已收藏')
  toast.fail('没有收藏')
  expect(shown()).toEqual(['已收藏'])
  vi.advanceTimersByTime(1000)
  toast.hide()
  toast.fail('网络不好')
  vi.advanceTimersByTime(1999)
  expect(shown()).toEqual(['网络不好'])
  vi.advanceTimersByTime(1)
  expect(shown()).toEqual([])
})

it('keeps a loading toast until it is closed, and closes only that one', () => {
  const busy = toast.loading('加载中...')
  toast.fail('没有加载')
  vi.advanceTimersByTime(60_000)
  expect(shown()).toEqual(['加载中...'])
  busy.close()
  toast.success('好了')
  busy.close()
  expect(shown()).toEqual(['好了'])
})

it('shows texts as texts', () => {
  toast.addscore({ msg: '<img src=x>', score: '' })
  expect(shown()).toEqual(['<img src=x>'])
})
