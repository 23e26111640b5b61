import { beforeEach, expect, it } from 'vitest'
import { callExposed } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { popupQueue } from './popup-queue'

let phone: ReturnType<typeof fakePhone>
let queue: ReturnType<typeof popupQueue>

const add = (...names: string[]) => names.forEach((name) => queue.add({ name, url: 'layer/x', openType: 'frame' }))
const close = () => callExposed('pelDocloseHomeLayerVux')
const opened = () => phone.opened.map(({ name }) => name)

beforeEach(() => {
  phone = fakePhone({ frame: 'home' })
  queue = popupQueue()
})

it('shows one popup after the other, in their order', () => {
  add('layer-ad', 'layer-upgrade')
  expect(opened()).toEqual([])
  queue.open()
  expect(opened()).toEqual(['layer-upgrade'])
  close()
  expect(opened()).toEqual(['layer-upgrade', 'layer-ad'])
  close()
  close()
  expect(phone.closed).toEqual(['layer-upgrade', 'layer-ad'])
})

it('loses none that comes late, and closes the one that is shown', () => {
  queue.open()
  add('layer-ad')
  add('layer-upgrade')
  expect(opened()).toEqual(['layer-ad'])
  close()
  expect(phone.closed).toEqual(['layer-ad'])
  expect(opened()).toEqual(['layer-ad', 'layer-upgrade'])
})
