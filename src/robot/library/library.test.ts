import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { useCart } from './cart'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone()
  logIn()
  storage.set('robotwxuser', { wx_id: 'wx1' })
})
afterEach(() => void vi.unstubAllGlobals())

it('updates the marks of posts when another page changes the cart, and clears them once the cart is sent', async () => {
  let picked = 2
  fakeServer({ 'selection/cart': () => ({ code: 1, data: picked }) })
  const posts = [1, 2, 3].map((id) => ({ id, isatt: id === 1 ? 1 : 0 }))
  const carcontent = useCart(() => posts)
  await vi.waitFor(() => expect(carcontent.value).toBe(2))

  picked = 3
  phone.tell('robotMonitCircleShopcar', { id: 3, isatt: 1 })
  await vi.waitFor(() => expect(carcontent.value).toBe(3))
  expect(posts.map(({ isatt }) => isatt)).toEqual([1, 0, 1])

  picked = 0
  phone.tell('robotMonitCircleShopcar')
  await vi.waitFor(() => expect(carcontent.value).toBe(0))
  expect(posts.map(({ isatt }) => isatt)).toEqual([0, 0, 0])
})
