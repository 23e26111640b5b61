import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { expose } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDokeybackListenerVux, startPageServices } from './bootstrap'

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

  phone.tell('viewappear')
  expect(hooks.pelDoviewappearEventListenerVux).toHaveBeenCalledOnce()
})

it('leaves the app at the second press of the back key within a second', () => {
  const phone = fakePhone()
  const press = () => phone.tell('keyback')
  pelDokeybackListenerVux()
  press()
  vi.advanceTimersByTime(1200)
  press()
  expect(phone.toasts).toEqual(['再按一次退出小鹿返利', '再按一次退出小鹿返利'])
  expect(phone.host.closeApp).not.toHaveBeenCalled()
  vi.advanceTimersByTime(999)
  press()
  expect(phone.host.closeApp).toHaveBeenCalledOnce()
})
