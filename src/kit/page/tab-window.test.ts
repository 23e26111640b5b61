import { afterEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref, type App } from 'vue'
import type { FrameGroupOptions, GroupIndex } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import TabWindow from './TabWindow.vue'

let app: App | undefined

afterEach(() => app?.unmount())

it('opens its pages once the tabs have come, and keeps tabs and pages together', async () => {
  const phone = fakePhone()
  const groups: FrameGroupOptions[] = []
  const turned: number[] = []
  let swipe: (shown: GroupIndex) => void = () => undefined
  phone.host.openFrameGroup = (options, onIndex) => {
    groups.push(options)
    swipe = onIndex!
  }
  phone.host.setFrameGroupIndex = (_group, index) => void turned.push(index)

  const names = ref<string[]>([])
  const screen = document.createElement('div')
  const tabs = () => names.value.map((text) => ({ text, param: { text } }))
  app = createApp(() => h(TabWindow, { title: '订单', group: 'orders', page: 'user/order-frame', tabs: tabs() }))
  app.mount(screen)
  expect(groups).toEqual([])

  names.value = ['全部', '待付款']
  await nextTick()
  names.value = [...names.value]
  await nextTick()
  expect(groups).toHaveLength(1)
  expect(groups[0].frames).toMatchObject([
    { name: 'order-frame0' },
    { name: 'order-frame1', pageParam: { text: '待付款' } },
  ])

  const marked = () => screen.querySelector('.on')?.textContent
  swipe({ index: 1, name: 'order-frame1' })
  await vi.waitFor(() => expect(marked()).toBe('待付款'))
  expect(turned).toEqual([])

  screen.querySelector<HTMLElement>('nav button')!.click()
  await vi.waitFor(() => expect(turned).toEqual([0]))
})

it('asks the server for its tabs again when they did not come', async () => {
  const phone = fakePhone()
  const groups: FrameGroupOptions[] = []
  phone.host.openFrameGroup = (options) => void groups.push(options)
  const answers = [undefined, [{ text: '淘宝', param: { type: 1 } }]]
  const screen = document.createElement('div')
  const tabs = () => Promise.resolve(answers.shift())
  app = createApp(() => h(TabWindow, { title: '收藏夹', group: 'saved', page: 'user/saved-frame', tabs }))
  app.mount(screen)

  await vi.waitFor(() => expect(screen.textContent).toContain('刷新一下'))
  expect(groups).toEqual([])
  screen.querySelector<HTMLElement>('footer button')!.click()
  await vi.waitFor(() => expect(groups).toMatchObject([{ frames: [{ pageParam: { type: 1 } }] }]))
})
