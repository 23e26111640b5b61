import { expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { startMission } from './task-wall'

const url = 'https://wall.example/game.apk'

it.each([
  ['a package that anybody on the way could change', { url: 'http://wall.example/game.apk', packageName: 'com.a' }],
  ['something that is no address', { url: 'file:///game.apk', packageName: 'com.a' }],
  ['a name that is none', { url, packageName: '../../com.a' }],
  ['nothing', {}],
])('does not load %s', async (_what, mission) => {
  const phone = fakePhone()
  await startMission(mission)
  expect(phone.device.downloads.start).not.toHaveBeenCalled()
})

it('loads a package once at a time, and opens what is there already', async () => {
  const phone = fakePhone()
  let end = (_file: { state: 1; path: string }) => {}
  phone.device.downloads.start = vi.fn(() => new Promise<{ state: 1; path: string }>((done) => (end = done)))
  const first = startMission({ url, packageName: 'com.a' })
  await vi.waitFor(() => expect(phone.device.downloads.start).toHaveBeenCalled())
  await startMission({ url, packageName: 'com.a' })
  expect(phone.toasts).toEqual(['当前任务正在下载，请勿重复下载'])
  end({ state: 1, path: 'saved/com.a.apk' })
  await first
  expect(phone.device.apps.install).toHaveBeenCalledExactlyOnceWith('saved/com.a.apk', 'com.a')

  phone.device.apps.launch = vi.fn(() => true)
  await startMission({ url, packageName: 'com.a' })
  expect(phone.device.downloads.start).toHaveBeenCalledOnce()
})
