import { afterEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { savePictures } from './saving'

afterEach(() => void vi.useRealTimers())

it('begins at a steady pace and ends with the slowest, its failures counted', async () => {
  vi.useFakeTimers()
  const phone = fakePhone()
  const begun: [string, number][] = []
  const start = Date.now()
  phone.device.downloads.start = async ({ url, path }) => {
    begun.push([url, Date.now() - start])
    await new Promise((resolve) => setTimeout(resolve, url === 'slow' ? 20_000 : 0))
    return url === 'broken' ? { state: 0, msg: '' } : { state: 1, path }
  }
  phone.device.album.save = async () => ({ ok: true })

  const ended = vi.fn()
  void savePictures(['slow', 'broken', 'good！']).then(ended)
  await vi.advanceTimersByTimeAsync(22_900)
  expect(begun).toEqual([
    ['slow', 3000],
    ['broken', 7000],
    ['good!', 10_000],
  ])
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(ended).toHaveBeenCalledWith(1)
})
