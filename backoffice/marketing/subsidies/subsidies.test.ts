/*
 * Plays whole purchases through the back office's endpoints to pin down when an order from the
 * campaigns `tao_li_jin` and `zero` carries a subsidy, and what becomes of it. The tests claim
 * goods to get a link, order through that link and then add the order to the member's account;
 * only after that can the subsidy be read from the order. The clock moves only through
 * `office.advance`, so it matters which steps come before it and which after.
 */
import { expect, it } from 'vitest'
import { phoneAt } from '../../testing.ts'
import { balance } from '../../trade/books.ts'
import { move } from '../../trade/moves.ts'
import { ordersOf } from '../../trade/orders.ts'

const day = 24 * 60 * 60_000

interface Offer {
  goods_id: string
  discount_price: number
  per_face: number
  zero_money: number
}

/** The phone of a member, with functions that order goods on Taobao by a link. By default, the member is new. */
function buyer(mobile = '13800000005', office?: Parameters<typeof phoneAt>[0]) {
  const phone = phoneAt(office, mobile)
  const order = async (url: string): Promise<string> => {
    const placed = await phone.request('/partners/taobao-order', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ url }),
    })
    return (await placed.json()).ordercode
  }
  const buy = async (url: string) => {
    await phone.post('order_log_get_request/addOrder', { goods_order: await order(url) })
    // `addOrder` is what gives the member the order. Reading index 0 relies on `ordersOf` listing
    // the newest order first.
    return ordersOf(phone.office, phone.user)[0]
  }
  const offers = async (campaign: string): Promise<Offer[]> => (await phone.get(`${campaign}/index`)).data.goods_now
  return { ...phone, order, buy, offers }
}

it('lowers the price by a gift once, and only for the user who has claimed it', async () => {
  const { office, get, buy, offers } = buyer()
  const [offer, other, third, fourth] = await offers('tao_li_jin')
  const claim = ({ goods_id: goodsId }: Offer) => get('tao_li_jin/getlijin', { goodsId })
  const { data: link } = await claim(offer)
  expect((await claim(offer)).data).toBe(link)
  expect((await get('tao_li_jin/getZige', { goodsId: offer.goods_id })).msg).toBe('已经领取')

  // Shares the claimant's office, so the link is known there. The stranger buys first, which also
  // shows that their order doesn't use up the gift.
  const stranger = buyer('13800000003', office)
  expect((await stranger.buy(link)).subsidy).toBeUndefined()

  // Offers are in yuan, sums of orders in cents. Without rounding, 0.3 - 0.1 yuan would give
  // 19.999… instead of 20.
  const reduced = Math.round((offer.discount_price - offer.per_face) * 100)
  expect(await buy(link)).toMatchObject({ sum: { price: reduced }, subsidy: { kind: 'gift' } })
  expect((await buy(link)).subsidy).toBeUndefined()
  expect((await get('tao_li_jin/info')).data).toEqual({ total_money: offer.per_face, total: 1 })

  await claim(other)
  await claim(third)
  expect(await claim(fourth)).toMatchObject({ code: 0, msg: '本期资格已用光' })
  // Three goods have been claimed by now. A week later the allowance is full again, with one free
  // claim and two normal ones.
  office.advance(7 * day)
  expect((await get('tao_li_jin/getZige')).data.zige).toMatchObject({ free_surplus: 1, normal_surplus: 2 })
})

it('keeps the subsidy if the buyer takes the coupon of the goods first', async () => {
  const { request, get, buy, offers } = buyer()
  const [{ goods_id: goodsId }] = await offers('zero')
  const { data: link } = await get('zero/getClickCouponUrlZero', { goodsId })
  // Taking the coupon answers with a redirect. The purchase goes on from its `location`, which has
  // to carry the claim along.
  const taken = await request(link, { method: 'POST', body: new URLSearchParams({ act: 'coupon' }) })
  expect((await buy(taken.headers.get('location')!)).subsidy?.kind).toBe('refund')
})

it.each([
  ['zero', 'zero/getClickCouponUrlZero'],
  ['tao_li_jin', 'tao_li_jin/getlijin'],
])('still pays the subsidy of %s if the order is claimed after the campaign', async (campaign, link) => {
  const { office, user, get, order, offers } = buyer()
  // Offers that come without `per_face` count as not reduced, so their whole price is expected.
  const [{ goods_id: goodsId, discount_price, per_face = 0 }] = await offers(campaign)
  const number = await order((await get(link, { goodsId })).data)
  // The order is placed before this and added to the account after it, so a late claim must not
  // cost the buyer the subsidy.
  office.advance(8 * day)
  const paid = Math.round((discount_price - per_face) * 100)
  expect((await get('retrieve_order/index', { order: number })).data).toMatchObject([{ pay_price: paid / 100 }])
  expect(await get('retrieve_order/retrieve', { order: number, sonorder: number })).toMatchObject({ code: 1 })
  expect(ordersOf(office, user)[0]).toMatchObject({ sum: { goods: paid }, subsidy: { amount: expect.any(Number) } })
})

it('refunds the price when the goods can no longer be returned, but not for returned goods', async () => {
  const { office, user, get, buy, offers } = buyer()
  user.grade = 1
  const [kept, returned] = await offers('zero')
  const link = async ({ goods_id: goodsId }: Offer) => (await get('zero/getClickCouponUrlZero', { goodsId })).data
  const keptOrder = await buy(await link(kept))
  const returnedOrder = await buy(await link(returned))
  expect((await get('zero/getZige')).data.zige.hasPower).toBe('本期资格已用光')
  // In the first test, a repeated claim gave the old link back. Here the goods have been bought
  // and the allowance is used up, and the claim is refused.
  expect(await get('zero/getClickCouponUrlZero', { goodsId: kept.goods_id })).toMatchObject({ code: 0 })
  move(office, returnedOrder, 'takeBack', 'platform')
  // With refunds of 30 yuan for the kept goods and 20 for the returned ones, this is complete 0,
  // payment 30, failure 20. The 30 moves to `complete` when the order is done.
  expect((await get('zero_order/info')).data).toEqual({
    complete: 0,
    payment: kept.zero_money,
    failure: returned.zero_money,
  })

  office.advance(70 * day)
  // `keptOrder` was fetched before the clock moved, so this works only while the office changes
  // its orders in place.
  expect(keptOrder.state).toBe('done')
  expect((await get('zero_order/info')).data).toMatchObject({ complete: kept.zero_money, payment: 0 })
  const { data: bills } = await get('user_money/moneyRecord', { type: 'income' })
  // `toMatchObject` also compares the length of arrays, so a second refund, such as one for the
  // returned goods, would fail here.
  expect(bills.filter(({ name }: { name: string }) => name === '0元购返款')).toMatchObject([{ money: kept.zero_money }])
  expect(balance(office, user)).toBeGreaterThan(0)
})
