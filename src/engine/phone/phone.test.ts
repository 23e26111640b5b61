import { expect, it, vi } from 'vitest'
import type { Host, PageStart } from '../contract'
import type { Documents } from './documents'
import { Phone } from './phone'
import type { PageView } from './page-view'
import { PhoneWindow } from './phone-window'
import type { World } from './world'

/** Documents in which every page runs at once, and does nothing. The code of the page `missing` can't be loaded. */
const documents = {
  place(parent: HTMLElement) {
    const startPage = async ({ page }: PageStart) => (page === 'missing' ? undefined : { event: () => false })
    const contentWindow = { startPage, dispatchEvent: () => true }
    const element = Object.assign(document.createElement('div'), {
      contentWindow,
      contentDocument: { styleSheets: [] },
    })
    parent.append(element)
    return element
  },
} as unknown as Documents

const world = { chrome: new Proxy({}, { get: () => vi.fn() }), device: {}, partners: {} } as unknown as World

it.each([
  ['whoever was here before finds everything', '7', false, ['root', 'orders', 'goods', 'code']],
  ['somebody else finds what a guest has opened', '8', true, ['root', 'goods']],
])('after a logout %s', (_who, next, isOther, left) => {
  const phone = new Phone(document.body, world, { name: 'root', page: '', animation: 'none' }, documents)
  const open = (name: string, opener?: PageView) =>
    phone.openWindow({ name, page: name, animation: 'none' }, opener).page
  phone.start()
  const root = phone.top!.page
  phone.users.set('7', root)
  const orders = open('orders', root)
  phone.users.set('', root)
  open('goods', root)
  open('code', orders)
  expect(phone.users.set(next, root)).toBe(isOther)
  expect(phone.stack.map(({ name }) => name)).toEqual(left)
})

it.each([
  ['the first', ['missing', 'share'], ['share']],
  ['the second', ['share', 'missing'], []],
])('a popup that is opened twice at once can be closed if %s can’t be loaded', async (_which, pages, left) => {
  const window = new PhoneWindow(document.body, { name: 'root', page: 'root' }, documents, () => ({}) as Host)
  await Promise.allSettled(pages.map((page) => window.openFrame({ name: 'layer-share', page, rect: {} })))
  await vi.waitFor(() => expect(window.element.children).toHaveLength(1 + left.length))
  expect([...window.frames.values()].map(({ start }) => start.page)).toEqual(left)
})
