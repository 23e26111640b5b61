import { expect, it, vi } from 'vitest'
import { wait } from '@/core'
import { fakeServer } from '@/core/testing'
import { callExposed, storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { popupQueue } from './popup-queue'
import { pelDohomeintVux } from './start-popups'

it('shows the popups in their order, even if the answers come late, but the one for copied text at once', async () => {
  vi.useFakeTimers()
  const phone = fakePhone({ frame: 'home' })
  storage.set('lastRootFrame', 'home')
  phone.device.preferences.get = async () => 'true'
  phone.device.notices.enabled = () => true
  fakeServer({ 'upgrade/index': () => wait(2000).then(() => ({ code: 1, data: { version: '9.0' } })) })
  const goodsRecommend = { goodsRecommend: '1', recommend_url: 'goods_data/index' }
  const settings = wait(3000).then(() => storage.set('setting', { base: goodsRecommend }))
  const queue = popupQueue()
  queue.add({ name: 'layer-taobaokeys', url: 'layer/tao-bao-keys', openType: 'frame' })
  void pelDohomeintVux(queue, settings)

  await vi.advanceTimersByTimeAsync(2000)
  callExposed('pelDocloseHomeLayerVux', 'layer-taobaokeys')
  await vi.advanceTimersByTimeAsync(3000)
  callExposed('pelDocloseHomeLayerVux', 'layer-upgrade')
  expect(phone.opened.map(({ name }) => name)).toEqual(['layer-taobaokeys', 'layer-upgrade', 'layer-goods-tui'])
  vi.useRealTimers()
})
