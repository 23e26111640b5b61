import { expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { startMission } from './task-wall'

const url = 'https://wall.example/game.apk'

it.each([
  ['a package from an address without encryption', { url: 'http://wall.example/game.apk', packageName: 'com.a' }],
  ['a package from an address outside the web', { url: 'file:///game.apk', packageName: 'com.a' }],
  ['a package with an invalid name', { url, packageName: '../../com.a' }],
  ['a mission without an address', {}],
])('does not load %s', async (_what, mission) => {
  const phone = fakePhone()
  await startMission(mission)
  expect(phone.device.downloads.start).not.toHaveBeenCalled()
})

it('loads a package only once at a time, and opens an installed app', async () => {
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
