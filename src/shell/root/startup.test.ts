import { expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { pelDogetdivcachetimeVux } from './startup'
import { fakeServer } from '@/core/testing'

it.each([
  ['are late', () => new Promise<undefined>(() => {})],
  ['come without any', { code: 1, msg: '', data: null }],
])('draws the first home page though the update stamps %s', async (_what, stamps) => {
  fakePhone()
  const design = { code: 1, data: { setting: [{ moduleName: 'Banner', public: {} }], update_time: 7 } }
  fakeServer({ 'app_setting/getDivUpdateTime': stamps, 'app_setting/getCustomPageModel': design })
  const render = vi.fn()
  void pelDogetdivcachetimeVux(render)
  await vi.waitFor(() => expect(render).toHaveBeenCalledExactlyOnceWith(design.data.setting))
})
