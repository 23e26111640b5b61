import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { placeTaobaoOrder } from '../partners/taobao.ts'
import { expected } from '../trade/earnings.ts'
import { move } from '../trade/moves.ts'
import { ordersOf } from '../trade/orders.ts'
import { goodsOn } from '../goods/catalogue.ts'

it('books an order that the app reports once, with the user’s expected income', async () => {
  const phone = phoneAt(new Office(), '13800000002')
  const { office, user } = phone
  const goods = goodsOn('tb').find(({ compared }) => !compared)!
  const { data: url } = await phone.get('goods_details/getBuyLink', { apitype: 'tb', goodsid: goods.id })
  const placed = await phone.request('/partners/taobao-order', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ url }),
  })
  const { ordercode } = await placed.json()
  const before = expected(office, user)

  const report = (goods_order: string) => phone.post('order_log_get_request/addOrder', { goods_order })
  expect(await report('123')).toMatchObject({ code: 0 })
  expect(await report(ordercode)).toMatchObject({ code: 1 })
  expect(await report(ordercode)).toMatchObject({ code: 0 })

  const [order] = ordersOf(office, user)
  expect(order).toMatchObject({ number: ordercode, goodsId: goods.id, state: 'paid' })
  expect(expected(office, user) - before).toBe(order.incomes.find(({ kind }) => kind === 'own')?.amount)
})

it('pays a commission on goods with compared prices only if a friend orders them through the link', async () => {
  const { office, user, get, post, request } = phoneAt(new Office(), '13800000002')
  const goods = goodsOn('tb').find(({ compared }) => compared)!
  const { data: url } = await get('goods_details/getBuyLink', { apitype: 'tb', goodsid: goods.id })
  const earned = () => ordersOf(office, user)[0].incomes.find(({ uid }) => uid === user.uid)?.amount
  await post('order_log_get_request/addOrder', { goods_order: placeTaobaoOrder(office, url) })
  expect([ordersOf(office, user)[0].goodsId, earned()]).toEqual([goods.id, undefined])

  const { data: shared } = await get('friend_circle_new/downLink', { apitype: 'tb', id: goods.id })
  await request(shared, { method: 'POST', body: new URLSearchParams({ act: 'order' }) })
  const { data } = await get('goods_details', { apitype: 'tb', goodsid: goods.id })
  expect(earned()).toBe(Math.round(data.goods.commission * 100))
})

it.each([
  ['gives an ordinary member points', '13800000004', [20]],
  ['gives a member of a higher level no points', '13800000003', []],
])('%s for the settled order of a friend', async (_, mobile, expected) => {
  const { office, user, get, request } = phoneAt(new Office(), mobile)
  const [{ id }] = goodsOn('jd')
  const own = (await get('goods_details/getBuyLink', { apitype: 'jd', goodsid: id })).data
  const shared = (await get('friend_circle_new/downLink', { apitype: 'jd', id })).data
  for (const url of [own, shared, shared])
    await request(url, { method: 'POST', body: new URLSearchParams({ act: 'order' }) })
  expect(move(office, ordersOf(office, user)[0], 'takeBack', 'platform')).toBeUndefined()
  office.advance(70 * 24 * 60 * 60_000)
  const { data: changes } = await get('user_score/index')
  const forSharing = changes.filter(({ name }: { name: string }) => name === '分享赚')
  expect(forSharing.map(({ score }: { score: number }) => score)).toEqual(expected)
})

it('claims the order that the user has tapped, whatever the search field says by then', async () => {
  const { office, user, get, post } = phoneAt(new Office(), '13800000002')
  const [tapped, typed] = await Promise.all(
    goodsOn('tb')
      .slice(0, 2)
      .map(async ({ id }) => {
        const { data: url } = await get('goods_details/getBuyLink', { apitype: 'tb', goodsid: id })
        return placeTaobaoOrder(office, url)
      }),
  )
  const [{ goods_sonorder: sonorder }] = (await post('retrieve_order/index', { order: tapped })).data
  expect(await post('retrieve_order/retrieve', { order: typed, sonorder })).toMatchObject({ code: 1 })
  expect(ordersOf(office, user)[0].number).toBe(tapped)
})

it('notes a coupon once, and offers it to each visitor of a shared link', async () => {
  const { get, request } = phoneAt(new Office(), '13800000001')
  const goods = goodsOn('tb').find(({ coupon }) => coupon)!
  const { data: url } = await get('goods_details/getBuyLink', { apitype: 'tb', goodsid: goods.id })
  const body = new URLSearchParams({ act: 'coupon' })
  for (let visitor = 0; visitor < 2; visitor++) {
    expect(await (await request(url)).text()).not.toContain('已领取')
    const taken = await request(url, { method: 'POST', body })
    expect(await (await request(taken.headers.get('location')!)).text()).toContain('已领取')
  }
  expect((await get('goods_details/fictitiousCoupon')).data).toMatchObject([{ type: 'coupon', goods_id: goods.id }])
})

it('shows recent orders of real users for an hour, with shortened names', async () => {
  const phone = phoneAt(new Office(), '13800000001')
  const [goods] = goodsOn('pdd')
  const news = async (goodsid?: string) => (await phone.get('goods_details/fictitiousCoupon', { goodsid })).data
  expect(await news()).toEqual([])

  const { data } = await phone.get('goods_details/getBuyLink', { apitype: 'pdd', goodsid: goods.id })
  expect(data.authorization).toBe(0)
  const onPage = (act: string) =>
    phone.request(data.mobile_short_url, { method: 'POST', body: new URLSearchParams({ act }) })
  await onPage('authorise')
  await onPage('order')

  const again = await phone.get('goods_details/getBuyLink', { apitype: 'pdd', goodsid: goods.id })
  expect(again.data.authorization).toBe(1)
  expect(await news(goods.id)).toMatchObject([{ name: '林***舟', type: 'order', goods_id: goods.id }])
  expect(await news('1')).toEqual([])
  phone.office.advance(3_601_000)
  expect(await news()).toEqual([])
})
