import { afterEach, expect, it } from 'vitest'
import { createApp, h, nextTick, reactive, type App } from 'vue'
import { fakePhone } from '@/engine/testing'
import PopupShell from './PopupShell.vue'

let app: App | undefined

afterEach(() => app?.unmount())

it('lets the back key close what lies on top, and nothing below it', async () => {
  const phone = fakePhone()
  const open = reactive({ panel: true, sheet: false })
  const layer = (name: keyof typeof open) =>
    open[name] && h(PopupShell, { beside: 'closes', close: () => void (open[name] = false) }, () => name)
  app = createApp(() => [layer('sheet'), layer('panel')])
  app.mount(document.createElement('div'))
  open.sheet = true
  await nextTick()

  phone.tell('keyback')
  expect(open).toEqual({ panel: true, sheet: false })
  await nextTick()
  phone.tell('keyback')
  expect(open.panel).toBe(false)
})
