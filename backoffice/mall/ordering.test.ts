import { expect, it } from 'vitest'
import { payPassword } from '../accounts/people.ts'
import { md5 } from '../core/signature.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { balance, book, points } from '../trade/books.ts'
import { findOrder } from '../trade/orders.ts'
import { step } from '../trade/cases.ts'
import { move } from '../trade/moves.ts'
import { place } from '../trade/place.ts'
import { trade, type Order } from '../trade/state.ts'
import { choiceText, type MallGoods } from '../wares/goods.ts'
import { openingGoods } from '../wares/shelves.ts'

const tea = openingGoods.Z.find(({ store, variants, quota }) => store.id === '601' && !quota && variants[0].stock > 3)!
const [variant] = tea.variants

/** The phone of a buyer, with the calls that the app makes for an order. */
function shopping(mobile = '13800000003') {
  const phone = phoneAt(new Office(), mobile)
  const { get, post, request } = phone
  return {
    ...phone,
    settle: (fields: object = {}) =>
      post('mall_order_settlement', {
        type: 2,
        listId: tea.id,
        'listAttr[0]': variant.attr[0],
        listNumber: 2,
        ...fields,
      }),
    async order(fields: object = {}) {
      const { address } = (
        await phone.post('mall_order_settlement', { type: 2, listId: tea.id, 'listAttr[0]': variant.attr[0] })
      ).data
      return post('mall_order_settlement/pay', {
        address_man: address.name,
        address_mobile: address.mobile,
        address_site: address.province + address.city + address.district + address.street,
        'orderData[0][good_id]': tea.id,
        'orderData[0][goods_attr]': `规格:${variant.attr[0]};`,
        'orderData[0][good_num]': 2,
        'orderData[0][goods_price]': variant.price / 100,
        ...fields,
      })
    },
    prove: async () => (await post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken,
    async pay(order: unknown) {
      const headers = { 'content-type': 'application/json' }
      const body = JSON.stringify({ order: typeof order === 'string' ? order : JSON.stringify(order), outcome: 'paid' })
      return (await request('/partners/payment', { method: 'POST', headers, body })).json()
    },
    list: async (orderStatus: string) => (await get('mall_order', { type: 'mall', orderStatus })).data,
  }
}

it('takes an order from the settlement to the parcel, at the server’s prices', async () => {
  const { office, user, get, post, settle, order, prove, pay, list } = shopping()
  const [line] = (await settle()).data.lists
  expect(line).toMatchObject({ goods_price: variant.price / 100, total_num: 2, subtotal: (variant.price * 2) / 100 })

  const before = balance(office, user)
  expect(await order({ 'orderData[0][goods_price]': 0.01 })).toMatchObject({ code: 0 })
  expect(await order({ moneyStatus: 1 })).toMatchObject({ code: 0, msg: '请输入支付密码' })
  const { data: placed } = await order({ moneyStatus: 1, verifyToken: await prove() })
  const due = (variant.price * 2 - Math.round(line.balance_bai * 100)) / 100
  expect(placed.data).toMatchObject([{ pay_price: due }])
  expect(before - balance(office, user)).toBe(Math.round(line.balance_bai * 100))
  expect(await list('payment')).toMatchObject([{ goods_order: placed.order, status: 1, pay_price: due }, {}])

  const fields = { goods_order: placed.order, pay_price: 0 }
  expect(await post('o2o_mall_order_payment/successOnLine', fields)).toMatchObject({ code: 0 })
  const { data: prepared } = await post('o2o_mall_order_payment/wxgetOrderInfo', fields)
  expect(await pay(prepared)).toEqual({ outcome: 'paid' })
  const [{ id, ...paid }] = await list('delivery')
  expect(paid).toMatchObject({ goods_order: placed.order, status: 2, transact_type: '微信', is_refund: 1 })

  // Only the merchant may read the buyer's address.
  const stranger = phoneAt(office, '13800000001')
  expect(await stranger.get('mall_order/details', { orderId: id })).toMatchObject({ code: 0 })
  const merchant = phoneAt(office, '13800000006')
  expect((await merchant.get('mall_order/details', { orderId: id })).data).toMatchObject({ refunds_status: 0 })
  expect((await get('mall_order/logistics', { orderid: id })).data).toMatchObject({ number: '', wuliu: '' })
})

it('deducts no more than the buyer’s balance and points, even if the goods allow more', async () => {
  const { office, user, settle, order, prove } = shopping()
  const line = async () => (await settle()).data.lists[0]
  const both = async (fields: object = {}) =>
    order({ moneyStatus: 1, scoreStatus: 1, verifyToken: await prove(), ...fields })
  book(office, user, { purse: 'money', amount: 100 - balance(office, user), name: '提现' })
  book(office, user, { purse: 'points', amount: 3 - points(office, user), name: '积分兑换' })
  expect(await line()).toMatchObject({ balance_bai: 1, integral_score: 3, integral_bai: 0.03 })

  expect(await both({ 'orderData[0][balancebai]': 1.01 })).toMatchObject({ code: 0, msg: '余额不足' })
  const { data: placed } = await both({ 'orderData[0][balancebai]': 1, 'orderData[0][integralbai]': 0.03 })
  expect(placed.data).toMatchObject([{ pay_price: (variant.price * 2 - 103) / 100 }])
  expect(await line()).toMatchObject({ balance: 0, integral: 0 })
})

it('deducts only what the buyer has seen, even if the balance has grown since then', async () => {
  const { office, user, settle, order, prove } = shopping()
  book(office, user, { purse: 'money', amount: 100 - balance(office, user), name: '提现' })
  book(office, user, { purse: 'points', amount: 3 - points(office, user), name: '积分兑换' })
  const [{ balance_bai, integral_bai }] = (await settle()).data.lists
  for (const purse of ['money', 'points'] as const) book(office, user, { purse, amount: 50, name: '订单返利' })
  await order({
    'orderData[0][balancebai]': balance_bai,
    'orderData[0][integralbai]': integral_bai,
    moneyStatus: 1,
    scoreStatus: 1,
    verifyToken: await prove(),
  })
  expect([balance(office, user), points(office, user)]).toEqual([50, 50])
})

it('places an order once if the phone repeats the call', async () => {
  const { order, list } = shopping()
  const [one, again, other] = [
    await order({ orderMark: 7 }),
    await order({ orderMark: 7 }),
    await order({ orderMark: 8 }),
  ]
  expect(again).toEqual(one)
  expect(other.data.order).not.toBe(one.data.order)
  expect((await list('payment')).filter(({ total_num }: { total_num: number }) => total_num === 2)).toHaveLength(2)
})

it('limits the pieces in unpaid orders, and doesn’t count cancelled ones', () => {
  const { office, user } = shopping()
  const receiver = { name: '周可可', mobile: user.mobile, address: '浙江省杭州市' }
  const plenty = openingGoods.O.filter(({ variants, stock, quota }) => !variants.length && !quota && stock > 300)
  const order = (index: number) => place(office, user, [{ goods: plenty[index], attr: [], count: 300 }], { receiver })
  const [first] = order(0) as Order[]
  expect(order(1)).toContain('未付款的订单过多')
  move(office, first, 'cancel', 'buyer')
  expect(order(1)).toMatchObject([{ state: 'open' }])
})

it('cancels an order that isn’t paid in time, returns the balance, and refuses later payments', async () => {
  const { office, user, post, order, prove, pay, list } = shopping()
  const before = balance(office, user)
  const { data: placed } = await order({ moneyStatus: 1, verifyToken: await prove() })
  const { data: prepared } = await post('o2o_mall_order_payment/getOrderInfo', { goods_order: placed.order })
  office.advance(25 * 60 * 60_000)
  expect(balance(office, user)).toBeGreaterThanOrEqual(before)
  expect(
    (await list('all')).find(({ goods_order }: { goods_order: string }) => goods_order === placed.order).status,
  ).toBe(20)
  expect(await pay(prepared)).toHaveProperty('error')
  expect(await post('o2o_mall_order_payment/getOrderInfo', { goods_order: placed.order })).toMatchObject({ code: 0 })
})

it('takes an exchange through all steps of buyer and merchant', async () => {
  const { office, get, post, order, pay, list } = shopping()
  const pricesOf = ({ variants }: MallGoods) => new Set(variants.flatMap(({ stock, price }) => (stock ? price : [])))
  const goods = openingGoods.Z.find((one) => one.store.id === '601' && !one.quota && pricesOf(one).size === 3)!
  const [cheap, bigger, biggest] = goods.variants
  const choice = ({ attr }: typeof cheap) => `规格:${attr[0]};`
  const { data: placed } = await order({
    'orderData[0][good_id]': goods.id,
    'orderData[0][goods_attr]': choice(bigger),
    'orderData[0][goods_price]': bigger.price / 100,
  })
  await pay((await post('o2o_mall_order_payment/getOrderInfo', { goods_order: placed.order })).data)
  const [{ id }] = await list('delivery')
  const request = { orderid: id, couse: '质量问题', main_type: 2, goods_attr: choice(bigger) }
  expect(await post('mall_refund_order/orderRefund', request)).toMatchObject({ code: 0 })

  const bought = findOrder(office, id)!
  // As if the buyer had paid a lower price.
  Object.assign(bought, { state: 'received', sum: { ...bought.sum, price: cheap.price } })
  for (const other of [cheap, biggest])
    expect(await post('mall_refund_order/orderRefund', { ...request, goods_attr: choice(other) })).toMatchObject({
      msg: '换货商品的价格须与原商品相同',
    })
  expect(await post('mall_refund_order/orderRefund', request)).toMatchObject({ code: 1 })
  expect(await post('mall_refund_order/orderRefund', request)).toMatchObject({ code: 0 })
  const one = trade(office).cases.at(-1)!
  const state = async () => (await get('mall_refund_order/refundDetails', { orderid: id })).data.exchange_status
  expect(await state()).toBe('申请换货中')
  step(office, one, 'agree')
  const parcel = { orderid: id, logistics_company: '中通快递', waybill: 'ZT1', reason: '外箱完好' }
  expect(await post('mall_refund_order/deliverGoods', parcel)).toMatchObject({ code: 1 })
  expect((await get('mall_refund_order/refundDetails', { orderid: id })).data).toMatchObject({
    waybill: 'ZT1',
    reason: '外箱完好',
  })
  step(office, one, 'takeBack')
  expect(await post('mall_refund_order/confirmReceipt', { orderid: id })).toMatchObject({ code: 0 })
  step(office, one, 'resend', { replacement: { courier: '中通快递', number: 'ZT2', sent: office.seconds() } })
  expect((await get('mall_order/logistics', { orderid: id })).data.number).toBe('ZT2')
  expect(await post('mall_refund_order/confirmReceipt', { orderid: id })).toMatchObject({ code: 1 })
  expect(await state()).toBe('买家成功收货,换货完成')
  expect((await get('mall_order/details', { orderId: id })).data.refunds_status).toBe('换货成功')
  expect((await get('mall_refund_order/dispute', { orderid: id })).data).toHaveLength(6)
})

it('lets buyers review goods that they kept after a refused refund', async () => {
  const { office, post, order, pay, list } = shopping()
  const { data: placed } = await order()
  await pay((await post('o2o_mall_order_payment/getOrderInfo', { goods_order: placed.order })).data)
  const [{ id }] = await list('delivery')
  const review = { orderid: id, comment: '茶香很足，下次还会再买的', grade: 5, type: 'mall', is_name: '0' }
  expect(await post('mall_refund_order/orderRefund', { orderid: id, couse: '不想要了', main_type: 0 })).toMatchObject({
    code: 1,
  })
  Object.assign(findOrder(office, id)!, { state: 'received' })
  expect(await post('o2o_mall_comment/index', review)).toMatchObject({ code: 0 })
  step(office, trade(office).cases.at(-1)!, 'refuse')
  expect((await list('failure'))[0]).toMatchObject({ id, refunds_status: '退款失败' })
  expect(await post('o2o_mall_comment/index', { ...review, comment: '好'.repeat(501) })).toMatchObject({ code: 0 })
  expect(await post('o2o_mall_comment/index', review)).toMatchObject({ code: 1 })

  const { goodsId } = findOrder(office, id)!
  const signature = async () =>
    (await phoneAt(office).get('o2o_evaluate/index', { goodsid: goodsId })).data.comment[0].username
  expect(await signature()).toBe('周可可')
  await post('user/cancel')
  expect(await signature()).toBe('周***可')
})

it('charges for the delivery of a local shop, but not if the buyer picks up the goods', async () => {
  const { post, get } = shopping()
  const goods = openingGoods.O.find(({ postage, variants }) => postage.fee && !variants.length)!
  const { data } = await post('o2o_order_settlement', { type: 2, listId: goods.id, listNumber: 1 })
  expect(data.lists[0]).toMatchObject({ subtotal: (goods.price + goods.postage.fee) / 100 })
  const order = (isgoshop: 0 | 1) =>
    post('o2o_order_settlement/pay', {
      address_man: '周可可',
      address_mobile: '13800000003',
      address_site: '浙江省杭州市',
      'orderData[0][good_id]': goods.id,
      'orderData[0][good_num]': 1,
      'orderData[0][isgoshop]': isgoshop,
    })
  const prices = [(await order(0)).data.data[0].pay_price, (await order(1)).data.data[0].pay_price]
  expect(prices).toEqual([data.lists[0].subtotal, goods.price / 100])
  const [fetched] = (await get('mall_order', { type: 'o2o', orderStatus: 'payment' })).data
  expect(fetched).toMatchObject({ is_goshop: 1, total_postage: 0, status: 1 })
})

it('refuses an order if the phone has shown another price for delivery', async () => {
  const goods = openingGoods.Z.find(({ postage, quota, level, store }) => {
    return postage.fee && !quota && !level && store.id !== '601'
  })!
  const [{ attr, price }] = [...goods.variants, { attr: [], price: goods.price }]
  const { order } = shopping()
  const line = (postage: number) => ({
    'orderData[0][good_id]': goods.id,
    'orderData[0][goods_attr]': choiceText(goods, attr),
    'orderData[0][good_num]': 1,
    'orderData[0][goods_price]': price / 100,
    // Goods of the mall can't be picked up, so this is ignored.
    'orderData[0][isgoshop]': 1,
    'orderData[0][postage]': postage / 100,
  })
  expect(await order(line(0))).toMatchObject({ code: 0 })
  const { data } = await order(line(goods.postage.fee))
  expect(data.data[0].pay_price).toBe((price + goods.postage.fee) / 100)
})

it('refuses merchants who buy in their own shop', async () => {
  expect(await shopping('13800000006').order()).toMatchObject({ code: 0, msg: '不能购买自己店铺的商品' })
})

it('adds the markup of a small shop only for buyers who come through it', async () => {
  const { office, settle } = shopping()
  const seller = phoneAt(office, '13800000001')
  const price = async (shareuid: number) => (await settle({ shareuid })).data.lists[0].goods_price * 100
  const add = (premium_bai: number) =>
    seller.get('my_shop/shopAddGoods', { goods_id: tea.id, type: 'mall', premium_bai })

  expect(await add(-20)).toMatchObject({ code: 0 })
  expect(await add(31)).toMatchObject({ code: 0 })
  expect(await price(seller.user.uid)).toBeCloseTo(variant.price)
  expect(await add(20)).toMatchObject({ code: 1 })
  expect(await price(seller.user.uid)).toBeCloseTo(Math.round(variant.price * 1.2))
  expect(await price(1)).toBeCloseTo(variant.price)
})
