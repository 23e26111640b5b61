/*
 * Checks which window a tap on goods opens, and how a link is extended with the stored ids of the
 * user. The faked clock runs through the whole file, while each test gets a new phone. A tap opens
 * its window asynchronously, so the tests advance the clock before they look at the opened
 * windows.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDogoodsdetails2Vux } from './goods'
import { pelDosetUrlRidVux } from './links'
import { fakeServer, logIn } from './testing'

let phone: ReturnType<typeof fakePhone>

beforeAll(() => void vi.useFakeTimers())
afterAll(() => void vi.useRealTimers())
beforeEach(() => {
  vi.advanceTimersByTime(1000)
  phone = fakePhone()
})

describe('a tap on a goods card', () => {
  // A `shop_type` is translated by the platform table, for example S to "suning". Without one,
  // `type` and `goodsid` count, and a missing `type` becomes "tb".
  it.each([
    [{ shop_type: 'B', goods_id: 5 }, 'goods', { type: 'tb', id: 5 }],
    [{ shop_type: 'S', goods_id: 5, supplierid: 1 }, 'goods', { type: 'suning', id: 5, supplierid: 1 }],
    [{ shop_type: 'O', goods_id: 5 }, 'o2o', { type: 'o2o', id: 5 }],
    [{ goodsid: 6, type: 'jd' }, 'goods', { type: 'jd', id: 6 }],
    [{ goodsid: 6 }, 'goods', { type: 'tb', id: 6 }],
  ])('%j', async (goods, folder, pageParam) => {
    logIn()
    // The page gets a copy with `type` and `id` added; the record on the card must stay unchanged.
    const before = { ...goods }
    pelDogoodsdetails2Vux(goods)
    await vi.advanceTimersByTimeAsync(1)
    const page = `pelDo${folder}Vux/pelDogoods-detailsVux`
    expect(phone.opened).toMatchObject([{ name: `goods-details${pageParam.id}`, page, pageParam }])
    expect(goods).toEqual(before)
  })

  // Z stands for "zy", whose details belong to the mall and need a login, so the login window
  // comes instead of the goods.
  it('asks for a login where the app itself sells', async () => {
    pelDogoodsdetails2Vux({ shop_type: 'Z', goods_id: 5 })
    await vi.advanceTimersByTimeAsync(1)
    expect(phone.opened).toMatchObject([{ name: 'login' }])
  })

  // The text '0' counts as no id.
  it('does nothing without an id', () => {
    pelDogoodsdetails2Vux({ shop_type: 'B', goods_id: '0' })
    expect(phone.opened).toEqual([])
  })
})

describe('a link gets the ids of the user', () => {
  // Ids that aren't stored are left out. An address that is only a number is looked up as an
  // activity, and a failed lookup gives `undefined`.
  it.each([
    ['https://a.example/', { uid: 7, relationId: 9 }, 'https://a.example/?uid=7&relationId=9'],
    ['https://a.example/?x=1', { relationId: 9 }, 'https://a.example/?x=1&relationId=9'],
    ['https://a.example/', {}, 'https://a.example/'],
    ['123', { uid: 7 }, 'https://activity.example/&uid=7'],
    ['404', { uid: 7 }, undefined],
  ])('%s with %j', async (address, user, link) => {
    fakeServer({
      'goods_details/getActiveUrl': ({ activeId }) =>
        activeId === '123' ? { code: 1, data: 'https://activity.example/' } : { code: 0, data: '' },
    })
    for (const [key, value] of Object.entries(user)) storage.set(key, value)
    expect(await pelDosetUrlRidVux(address)).toBe(link)
  })
})
