/*
 * Tests the privilege card and the purchases that it opens, through the calls of a phone and with
 * simulated payments. `newPhone` gives each test a phone with helpers: `order` returns the data of
 * a payment call, and `pay` settles it with the office. The results are read from later calls as
 * well as from the user and the office directly.
 */
import { expect, it } from 'vitest'
// This import has to be the first: it loads the modules in the right order.
import { phoneAt } from '../testing.ts'
import { pay, received } from '../partners/payment.ts'
import { ordersOf } from '../trade/orders.ts'
import { cardOffer } from './cards.ts'

const member = '13800000004'

const newPhone = () => {
  const phone = phoneAt(undefined, member)
  phone.user.push = ''
  const order = async (endpoint: string, fields: object) => (await phone.post(endpoint, { ...fields })).data as string
  return {
    ...phone,
    order,
    // Orders a card and pays at once. It gives true for a sale, and false if the order was refused
    // because the user has a card.
    buyCard: async (fields: object = { type: 1 }) =>
      pay(phone.office, await order('privilege_card/getOrderInfo', fields)),
  }
}

it('gives the user a card after the payment, and refunds the payment of an order that was replaced', async () => {
  const { office, user, order, buyCard, post, get } = newPhone()
  // Both orders are made before any payment, so the second one replaces the first.
  const [first, second] = [
    await order('privilege_card/getOrderInfo', { type: 1 }),
    await order('privilege_card/getOrderInfo', { type: 1 }),
  ]
  expect(await get('privilege_card/user')).toMatchObject({ code: 0 })
  const before = received(office)
  pay(office, first)
  // The payment for the replaced order goes back: there is no card, and the sum received is as
  // before.
  expect([user.hasCard, received(office)]).toEqual([false, before])
  pay(office, second)
  // Received sums are in cents: 9900 are the 99 yuan in the card's record below.
  expect([user.hasCard, received(office)]).toEqual([true, before + 9900])
  const [paid] = ordersOf(office, user)

  expect((await get('privilege_card/user')).data).toMatchObject({ type: 1, order: paid.number, price: 99 })
  expect(await post('privilege_card/getOrderInfo', { type: 1 })).toMatchObject({ code: 0, msg: '您已申请办理特权卡' })
  await expect(buyCard()).resolves.toBe(false)
})

it('activates a card that was sent by post for the user who enters its secret', async () => {
  const { office, user, buyCard, post, get } = newPhone()
  // Kind 2 is the card that comes by post, which is why the order needs an address.
  cardOffer(office).kind = 2
  expect(await post('privilege_card/getOrderInfo', { type: 2 })).toMatchObject({ msg: '请选择收货地址' })
  const { address } = (await get('privilege_card/index')).data
  expect(await buyCard({ type: 2, address_id: address.id })).toBe(true)
  // The buyer of a posted card doesn't have it yet; it goes to whoever enters the secret.
  expect(user.hasCard).toBe(false)

  // The secret is taken from the text message, as the office's data must not contain it in plain
  // form.
  const [{ code: secret }] = office.sms
  expect(JSON.stringify(office.data)).not.toContain(secret)
  const activate = (password: string, friend = post) => friend('privilege_card/activation', { password })
  // Even the right secret has to fail with GET. If it worked, the card would be used up before the
  // friend's turn.
  expect(await get('privilege_card/activation', { password: secret })).toMatchObject({ code: 0 })
  expect(await activate('1234')).toMatchObject({ code: 0, msg: '卡密错误' })

  const friend = phoneAt(office, '13800000003')
  cardOffer(office).kind = 1
  // The friend orders a card before activating the other one, so an unpaid order is still open
  // when the secret takes effect.
  const { data: own } = await friend.post('privilege_card/getOrderInfo', { type: 1 })
  // The phone may repeat the call if the reply got lost.
  for (const _ of [1, 2]) expect(await activate(secret, friend.post)).toMatchObject({ code: 1 })
  expect([user.hasCard, friend.user.hasCard]).toEqual([false, true])
  // A payment for a second card is refunded.
  pay(office, own)
  expect(ordersOf(office, friend.user)[0].state).toBe('refunded')
  // The friend has used the secret, so the buyer can't use it again.
  expect(await activate(secret)).toMatchObject({ code: 0 })
  // These wrong tries add to the earlier ones until the limit answers instead of the check of the
  // secret.
  for (let times = 0; times < 4; times++) await activate('1234')
  expect((await activate(secret)).msg).toContain('次数过多')
})

it('sells privileges only to users with a card, at the price that they have seen', async () => {
  const { office, buyCard, post, get } = newPhone()
  const [coupon] = (await get('privilege_goods/goodsList', { id: 21 })).data
  const request = { goodsid: coupon.id, num: 2, money: coupon.exposed_price * 2 }
  const buy = (fields: object) => post('privilege_goods/alipay', { ...request, ...fields })
  expect(await buy({})).toMatchObject({ code: 0, msg: '请先办理特权卡' })
  await buyCard()
  // For 99 coupons the money is right, so that the count alone is the reason for the refusal.
  for (const wrong of [{ money: 0.01 }, { num: -1 }, { num: 1.5 }, { num: 99, money: coupon.exposed_price * 99 }])
    expect(await buy(wrong)).toMatchObject({ code: 0 })

  pay(office, (await buy({})).data)
  const [order] = (await get('privilege_goods/orderList')).data
  expect(order).toMatchObject({ price: request.money, status: 1 })
  // Two coupons were bought; the set would have one member if they shared a code.
  expect(new Set(order.card_number.map(({ CardPass }: { CardPass: string }) => CardPass)).size).toBe(2)
})

it('refunds a top-up if the account to charge doesn’t exist', async () => {
  const { office, buyCard, order, get } = newPhone()
  await buyCard()
  const { attr } = (await get('privilege_goods/goodsDetail', { id: '1100' })).data
  // The second kind for its first term, a month: 4000 cents officially and 2800 with a card, so
  // `money` is 28.
  const { id: goodsid, exposed_price: money } = attr[1][0]
  const states = []
  for (const account of ['13900001111', 'nobody']) {
    // The data of the WeChat call is turned into JSON text for `pay`, whereas the Alipay order
    // above is passed on as it is.
    pay(office, await order('privilege_goods/wxpay', { goodsid, money, num: 1, account }).then(JSON.stringify))
    // The newest order comes first, so this is the status of the one just paid.
    states.push((await get('privilege_goods/orderList')).data[0].status)
  }
  expect(states).toEqual([1, 3])
  // `money` is in yuan and the refund in cents.
  expect(Object.values(office.data.payments as object).at(-1)).toMatchObject({ refunded: money * 100 })
  // A refunded order stays in the list, as it was paid once.
  expect((await get('privilege_goods/orderList')).data).toHaveLength(2)
})
