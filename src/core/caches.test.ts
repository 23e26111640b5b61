import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDodivCacheVux, pelDodoCacheVux } from './caches'
import { fakeServer } from './testing'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => void (phone = fakePhone()))
afterEach(() => void vi.useRealTimers())

describe('a page design', () => {
  const file = 'cache/appSettingGetCustomPageModelhome/type3idhome.json'
  const design = (moduleName: string, update_time: number) => ({
    code: 1,
    data: { setting: [{ moduleName, public: {} }], update_time },
  })
  const names = async () => (await pelDodivCacheVux('home'))?.map(({ moduleName }) => moduleName)

  beforeEach(async () => {
    storage.set('serverDivTime', { home: 7 })
    fakeServer({ 'app_setting/getCustomPageModel': design('old', 7) })
    await pelDodivCacheVux('home')
    expect(phone.device.files.exists(file)).toBe(true)
  })

  it.each([
    ['the same stamp', () => storage.set('serverDivTime', { home: '7' }), ['old'], 0],
    ['a newer stamp', () => storage.set('serverDivTime', { home: 8 }), ['new'], 1],
    ['no stamp', () => storage.set('serverDivTime', {}), ['new'], 1],
    [
      'no leave to read files',
      () => (phone.device.permissions.query = () => [{ name: 'storage', granted: false }]),
      ['new'],
      1,
    ],
    [
      'no such leave, and no need of it on an iPhone',
      () => {
        phone.facts.systemType = 'ios'
        phone.device.permissions.query = () => [{ name: 'storage', granted: false }]
      },
      ['old'],
      0,
    ],
    ['a damaged file', () => phone.device.files.write(file, '[{'), ['new'], 1],
  ])('with %s', async (_what, change, shown, asked) => {
    const calls = fakeServer({ 'app_setting/getCustomPageModel': design('new', 8) })
    change()
    expect(await names()).toEqual(shown)
    expect(calls).toHaveLength(asked)
  })

  it('shows the old one while the server is out of reach, and none that the server refuses', async () => {
    storage.set('serverDivTime', { home: 8 })
    fakeServer({})
    expect(await names()).toEqual(['old'])
    fakeServer({ 'app_setting/getCustomPageModel': { code: 0, msg: '', data: '' } })
    expect(await pelDodivCacheVux('home')).toBeNull()
    expect(phone.toasts).toEqual(['数据获取失败！'])

    // Without a header, the home window couldn't be drawn, not even at the next start.
    fakeServer({ 'app_setting/getCustomPageModel': { code: 1, msg: '', data: { setting: [], update_time: 8 } } })
    expect(await names()).toBeUndefined()
    expect(phone.device.files.read(file)).toContain('old')
  })
})

it('shows a stored reply at once, refreshes it later and keeps successes only', async () => {
  vi.useFakeTimers()
  storage.set('setting', { base: { appcache: 1 } })
  const shown: unknown[] = []
  const visit = async (reply: { code: number; data: string }) => {
    fakeServer({ city_list: reply })
    shown.push((await pelDodoCacheVux('citylist', 'city_list', { id: 1 }))?.data)
    await vi.advanceTimersByTimeAsync(2000)
  }
  await visit({ code: 0, data: 'refused' })
  await visit({ code: 1, data: 'first' })
  await visit({ code: 1, data: 'second' })
  await visit({ code: 0, data: 'refused' })
  await visit({ code: 1, data: 'third' })
  expect(shown).toEqual(['refused', 'first', 'first', 'second', 'second'])
})
