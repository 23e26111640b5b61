import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { expose, H, storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDokeybackListenerVux, pelDosetKeybackFrameVux, startPageServices } from './bootstrap'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('starts the services of a page and tells it each time it is shown again', () => {
  const phone = fakePhone({ window: 'goods', frame: 'list' })
  const hooks = { pelDoflexibleVux: vi.fn(), pelDoonloadVux: vi.fn(), pelDoviewappearEventListenerVux: vi.fn() }
  expose(hooks)
  startPageServices()
  vi.advanceTimersByTime(3000)
  expect(hooks.pelDoflexibleVux).toHaveBeenCalledExactlyOnceWith(390)
  expect(hooks.pelDoonloadVux).toHaveBeenCalledOnce()
  expect(hooks.pelDoviewappearEventListenerVux).not.toHaveBeenCalled()
  expect(vi.mocked(phone.host.bringFrameToFront).mock.lastCall).toEqual(['layer-bind'])

  storage.set('lastOpenWinName', 'other')
  phone.tell('viewappear')
  expect(hooks.pelDoviewappearEventListenerVux).toHaveBeenCalledOnce()
  expect(storage.get('lastOpenWinName')).toBe('goods')
})

describe('the back key in the root window', () => {
  let phone: ReturnType<typeof fakePhone>
  const press = () => phone.tell('keyback')

  beforeEach(() => {
    phone = fakePhone({ frame: 'circleGroup1' })
    pelDokeybackListenerVux()
  })

  it('closes registered frames first, the picture viewer in the frame that opened it', () => {
    for (const name of ['frame-openImage-top', 'frame-openImage-bottom', 'frame-openImage-top']) {
      phone.host.openFrame({ name, page: '' })
      pelDosetKeybackFrameVux(name)
    }
    press()
    expect(phone.scripts).toEqual([{ window: 'root', frame: 'circleGroup1', name: 'pelDoimageCloseVux', args: [] }])
    expect(phone.closed).toEqual(['frame-openImage-bottom'])
    expect(phone.toasts).toEqual([])
  })

  it('is free again once such a frame was closed in another way', () => {
    phone.host.openFrame({ name: 'frame-openImage-top', page: '' })
    pelDosetKeybackFrameVux('frame-openImage-top')
    H.closeFrame('frame-openImage-top')
    press()
    expect(phone.toasts).toEqual(['再按一次退出小鹿返利'])
  })

  it('leaves the app at the second press within a second', () => {
    press()
    vi.advanceTimersByTime(1200)
    press()
    expect(phone.toasts).toEqual(['再按一次退出小鹿返利', '再按一次退出小鹿返利'])
    expect(phone.host.closeApp).not.toHaveBeenCalled()
    vi.advanceTimersByTime(999)
    press()
    expect(phone.host.closeApp).toHaveBeenCalledOnce()
  })
})
