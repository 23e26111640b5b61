/*
 * Checks the order and the conditions in which the popup queue of the home page opens its popups.
 * The tests add popups by name, close them through the exposed function as a popup would, and
 * compare the names that the fake phone has logged. A fresh phone and queue are made before each
 * test, with the home tab as the current one.
 */
import { beforeEach, expect, it } from 'vitest'
import { callExposed, storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { popupQueue } from './popup-queue'

let phone: ReturnType<typeof fakePhone>
let queue: ReturnType<typeof popupQueue>

const add = (...names: string[]) => names.forEach((name) => queue.add({ name, url: 'layer/x', openType: 'frame' }))
const close = (name: string) => callExposed('pelDocloseHomeLayerVux', name)
const opened = () => phone.opened.map(({ name }) => name)

beforeEach(() => {
  phone = fakePhone({ frame: 'home' })
  storage.set('lastRootFrame', 'home')
  queue = popupQueue()
})

it('shows one popup after the other, in a fixed order', () => {
  add('layer-ad', 'layer-upgrade')
  expect(opened()).toEqual([])
  queue.open()
  expect(opened()).toEqual(['layer-upgrade'])
  close('layer-upgrade')
  // A second tap on a popup that is closing.
  close('layer-upgrade')
  expect(opened()).toEqual(['layer-upgrade', 'layer-ad'])
  close('layer-ad')
  // Both taps reach the phone as a close, yet the queue moves on only once.
  expect(phone.closed).toEqual(['layer-upgrade', 'layer-upgrade', 'layer-ad'])
})

it('shows popups that are added later, after the present one is closed', () => {
  queue.open()
  add('layer-ad')
  add('layer-upgrade')
  expect(opened()).toEqual(['layer-ad'])
  close('layer-ad')
  expect(phone.closed).toEqual(['layer-ad'])
  expect(opened()).toEqual(['layer-ad', 'layer-upgrade'])
})

it('waits while another window covers the home page', () => {
  queue.open()
  add('layer-taobaokeys', 'layer-ad')
  phone.windows = ['root', 'goods-details5']
  close('layer-taobaokeys')
  expect(opened()).toEqual(['layer-taobaokeys'])
  phone.windows = ['root']
  phone.tell('viewappear')
  // The second event must not open `layer-ad` again while it is still open.
  phone.tell('viewappear')
  expect(opened()).toEqual(['layer-taobaokeys', 'layer-ad'])
})

it('shows adverts only on the home tab', () => {
  storage.set('lastRootFrame', 'user')
  queue.open()
  add('layer-ad', 'layer-open-push')
  // The advert was added first but is passed over on the user tab, and closing the other popup
  // doesn't release it. Only the change of tab below does.
  close('layer-open-push')
  expect(opened()).toEqual(['layer-open-push'])
  storage.set('lastRootFrame', 'home')
  phone.tell('lastRootFrame')
  expect(opened()).toEqual(['layer-open-push', 'layer-ad'])
})

it('replaces an open popup by a newer one with the same name', () => {
  queue.open()
  add('layer-taobaokeys', 'layer-taobaokeys')
  close('layer-taobaokeys')
  // The name is logged twice, so the second popup isn't dropped as a duplicate.
  expect(opened()).toEqual(['layer-taobaokeys', 'layer-taobaokeys'])
})

it('closes a popup that was opened before the page was drawn again', () => {
  // The new queue has opened nothing itself, but the close must still reach the phone.
  close('layer-ad')
  expect(phone.closed).toEqual(['layer-ad'])
})
