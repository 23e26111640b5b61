import { expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDogetdivcachetimeVux } from './startup'

it.each([
  ['come late', () => new Promise<undefined>(() => {})],
  ['are missing in the reply', { code: 1, msg: '', data: null }],
])('draws the first home page even if the update times %s', async (_, updateTimes) => {
  fakePhone()
  const design = { code: 1, data: { setting: [{ moduleName: 'Banner', public: {} }], update_time: 7 } }
  fakeServer({ 'app_setting/getDivUpdateTime': updateTimes, 'app_setting/getCustomPageModel': design })
  const render = vi.fn()
  void pelDogetdivcachetimeVux(render)
  await vi.waitFor(() => expect(render).toHaveBeenCalledExactlyOnceWith(design.data.setting))
})

it.each([
  ['is drawn again', 'home', 2],
  ['waits for the next start if the user has turned to another tab', 'user', 1],
])('a changed home page %s', async (_, tab, times) => {
  fakePhone()
  storage.set('lastRootFrame', tab)
  const render = vi.fn()
  const start = (update_time: number) => {
    const setting = [{ moduleName: 'Banner', public: { update_time } }]
    fakeServer({
      'app_setting/getDivUpdateTime': { code: 1, data: { home: update_time } },
      'app_setting/getCustomPageModel': { code: 1, data: { setting, update_time } },
    })
    return pelDogetdivcachetimeVux(render)
  }
  await start(1)
  render.mockClear()
  await start(2)
  expect(render).toHaveBeenCalledTimes(times)
})
