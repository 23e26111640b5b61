import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { pelDodownloadImageVux, pelDodownloadResourceVux } from './downloads'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  vi.useFakeTimers()
  phone = fakePhone()
  phone.device.downloads.start = async ({ url, path, onProgress }) => {
    if (url === 'lost') return { state: 0, msg: '下载失败（404）' }
    for (const percent of [0, 40, 100]) onProgress?.(percent)
    phone.device.files.write(path, url)
    return { state: 1, path }
  }
  phone.device.album.save = async (path) =>
    phone.device.files.read(path) === 'refused' ? { ok: false, code: 4, msg: '' } : { ok: true }
})
afterEach(() => void vi.useRealTimers())

const steps = () => phone.events.map(({ payload }) => payload as { index: number; msg: string })

it.each([
  ['good', '保存中(3/', '保存成功'],
  ['lost', '保存失败(2/', '下载失败（404）'],
  ['refused', '保存失败(2/', '保存失败'],
  ['', '保存失败(2/', '保存失败'],
])('reports the picture "%s" once, as a step or to the user', async (address, msg, toast) => {
  void pelDodownloadImageVux(address, 'jpg', '保存中(3/', 2)
  await vi.runAllTimersAsync()
  expect(steps()).toEqual([{ index: 2, msg }])
  expect(phone.toasts).toEqual([])

  void pelDodownloadImageVux(address, 'jpg', '保存成功')
  await vi.runAllTimersAsync()
  expect(steps()).toHaveLength(1)
  expect(phone.toasts).toEqual([toast])
})

it.each([
  ['good', ['下载进度(40/', '下载进度(98/', '下载进度(99/'], '视频保存成功'],
  ['refused', ['下载进度(40/', '下载进度(98/', '保存失败(99/'], '保存相册失败'],
  ['lost', ['保存失败(99/'], '下载失败（404）'],
])('ends the progress of the video "%s" truthfully', async (address, texts, toast) => {
  void pelDodownloadResourceVux(address, '视频保存成功')
  await vi.runAllTimersAsync()
  expect(steps().map(({ msg }) => msg)).toEqual(texts)
  expect(phone.toasts).toEqual([toast])
})
