import { expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { pelDogetdivcachetimeVux } from './startup'
import { fakeServer } from '@/core/testing'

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
