/*
 * Checks that the link for sharing is loaded again when the user changes from guest to member.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '@/engine/testing'
import { fakeServer, logIn } from '@/core/testing'
import { useGoodsDetails } from './useGoodsDetails'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => void (phone = fakePhone({ window: 'goods-details5' })))

it('loads a new link when a guest logs in', async () => {
  fakeServer({
    goods_details: { code: 1, data: { goods: { goods_id: 5 } } },
    'friend_circle_new/downLink': ({ uid }) => ({ code: 1, data: `https://shop.example/5?from=${uid}` }),
  })
  const details = useGoodsDetails({ type: 'jd', id: 5 })
  await vi.waitFor(() => expect(details.taokoulingkey).toBe('https://shop.example/5?from='))

  // The event makes `useOffer` read the user's id again. The watcher on `offer.uid` sees the
  // change and asks for a link with the new id, 7.
  logIn()
  phone.tell('loginSuccessEvent')
  await vi.waitFor(() => expect(details.taokoulingkey).toBe('https://shop.example/5?from=7'))
})
