import { expect, it } from 'vitest'
import { userByMobile } from '../accounts/users.ts'
import { day, dayAt } from '../core/calendar.ts'
import { price } from '../money.ts'
import { takingsOf } from '../trade/moves.ts'
import { place } from '../trade/place.ts'
import type { Order } from '../trade/state.ts'
import { findAnyGoods, keepWare, openingGoods } from '../wares/shelves.ts'
import { restock, sell, stockOf } from '../wares/stock.ts'
import { formOf, stands } from '../wares/wares.ts'
import { Office } from '../office.ts'
import { phoneAt, picture } from '../testing.ts'

function people() {
  const office = new Office()
  return { office, merchant: phoneAt(office, '13800000006'), buyer: phoneAt(office, '13800000003') }
}

const nested = (record: object) =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [`list[${name}]`, value]))

const tea = {
  title: '新茶',
  cid: 2101,
  price: '120.00',
  supply_price: '100.00',
  discount_price: '108.50',
  stock: 3,
  balance: 'true',
  balance_bai: '80',
  balance_astrict: 1,
  is_quick_refund: 1,
}
const pictures = { img: picture, image: [picture, picture].join('##') }

it('shows new goods to buyers after the review, at the merchant’s price', async () => {
  const { office, merchant, buyer } = people()
  const list = { ...tea, info: '3 < 5\n克', ...pictures }
  expect(await merchant.post('mall_merchant_goods/edit', { shoptype: 'o2o', type: 1, ...nested(list) })).toMatchObject({
    code: 1,
  })
  const [item] = (await merchant.get('mall_merchant_goods/index', { shoptype: 'o2o' })).data
  expect(item).toMatchObject({ title: '新茶', status: 2, is_submit_audit: 0, stock: 3, commission: 8 })

  const details = async () => buyer.get('o2o_details/index', { goodsid: item.id })
  const submit = () => merchant.get('mall_merchant_goods/submitAudit', { shoptype: 'o2o', id: item.id })
  expect(await submit()).toMatchObject({ code: 1 })
  expect(await details()).toMatchObject({ code: 0 })
  office.advance(3 * 60_000)
  const { data } = await details()
  expect(data.goods).toMatchObject({ discount_price: 108.5, stock: 3, comment: [] })
  expect(data.goods.describe).toMatch(/^&lt;p&gt;3 &amp;lt; 5&lt;br&gt;克&lt;/)
  // The merchant allows 80 yuan from the balance, but the limit of the shop is half of the price.
  const settlement = await buyer.get('o2o_order_settlement', { listId: item.id, listNumber: 1 })
  expect(settlement.data.lists[0]).toMatchObject({ goods_price: 108.5, balance_bai: 54.25, integral: 0 })

  const off = { shoptype: 'o2o', status: 0, goods_id: item.id }
  expect(await buyer.get('mall_merchant_goods/status', off)).toMatchObject({ code: 0 })
  expect(await merchant.get('mall_merchant_goods/status', off)).toMatchObject({ code: 1 })
  expect(await details()).toMatchObject({ code: 0 })
  expect(await buyer.get('o2o_order_settlement', { listId: item.id, listNumber: 1 })).toMatchObject({ code: 0 })
})

it.each([
  ['a price below supply price and commission', { discount_price: '107.99' }, '折扣价格修改有误'],
  ['a price too far above supply price and commission', { discount_price: '109.01' }, '折扣价格修改有误'],
  ['a list price below the price', { price: '108' }, '商品原价不得小于折扣价格'],
  ['more for anchors than the shop gets', { is_live_broadcast: 'true', promotion: '100.01' }, '推广金额不得超过供货价'],
  ['no category', { cid: 0 }, '请选择商品分类'],
  ['a negative amount', { postage: '-5' }, '输入内容不符合要求'],
  ['a picture from elsewhere', { img: 'https://elsewhere.example/1.png' }, '请上传商品主图'],
])('refuses goods with %s', async (_, wrong, msg) => {
  const { merchant } = people()
  const list = nested({ ...tea, ...pictures, ...wrong })
  expect(await merchant.post('mall_merchant_goods/edit', { shoptype: 'o2o', type: 1, ...list })).toMatchObject({ msg })
})

it.each([
  ['5000.00', 5, '5250.00'],
  ['1000.00', 5, '1050.00'],
  ['199.00', 7, '212.93'],
  ['199.90', 8, '215.90'],
])('pays the merchant exactly the supply price of %s', async (supply_price, rate, discount_price) => {
  const { office, merchant, buyer } = people()
  const list = { ...tea, ...pictures, price: discount_price, supply_price, discount_price }
  merchant.user.merchant!.rules.o2o.goods_lv = rate
  await merchant.post('mall_merchant_goods/edit', { shoptype: 'o2o', type: 1, ...nested(list) })
  const [{ id }] = (await merchant.get('mall_merchant_goods/index', { shoptype: 'o2o' })).data
  await merchant.get('mall_merchant_goods/submitAudit', { shoptype: 'o2o', id })
  office.advance(3 * 60_000)
  const goods = findAnyGoods(office, 'O', id)!
  const receiver = { name: '周可可', mobile: buyer.user.mobile, address: '浙江省杭州市' }
  const [order] = place(office, buyer.user, [{ goods, attr: [], count: 1, pickUp: true }], { receiver }) as Order[]
  expect(price(takingsOf(order))).toBe(supply_price)
})

it.each([
  [1890, 8, '17.50'],
  [2140, 7, '20.00'],
  [1000, 8, '9.25'],
])('divides a price of %i cents into a supply price and a commission of %i%%', (price, rate, supply_price) => {
  const terms = { rate, isFixed: true, balance: 0, points: 0 }
  expect(formOf({ ...openingGoods.O[0], price }, terms)).toMatchObject({ supply_price })
})

it('stores new goods and coupons once if the phone repeats the call', async () => {
  const { office, merchant } = people()
  const twice = async (url: string, fields: Parameters<typeof merchant.post>[1]) => {
    expect(await merchant.post(url, fields)).toMatchObject({ code: 1 })
    expect(await merchant.post(url, fields)).toMatchObject({ code: 1 })
  }
  await twice('mall_merchant_goods/edit', { shoptype: 'o2o', type: 1, ...nested({ ...tea, ...pictures }) })
  const goods = (await merchant.get('mall_merchant_goods/index', { shoptype: 'o2o' })).data
  expect(goods.filter(({ title }: { title: string }) => title === tea.title)).toHaveLength(1)

  const coupon = {
    name: '新客',
    type: 2,
    number: 9,
    user_number: 1,
    least_price: 100,
    offset_price: 10,
    start_time: office.seconds(),
    end_time: office.seconds() + 86_400,
  }
  await twice('mall_merchant_goods/couponEdit', { shoptype: 'mall', type: 5, ...nested(coupon) })
  const coupons = (await merchant.get('mall_merchant_goods/couponList', { shoptype: 'mall', type: 2 })).data.data
  expect(coupons.filter(({ name }: { name: string }) => name === coupon.name)).toHaveLength(1)
})

it('keeps the stock right if pieces are sold while the merchant fills in the form', async () => {
  const { office, merchant } = people()
  const goods = openingGoods.O.find(({ store, variants }) => store.id === '701' && !variants.length)!
  const of = { shoptype: 'o2o', goods_id: goods.id }
  const { data } = await merchant.post('mall_merchant_goods/edit', of)
  sell(office, goods, [], 2)
  const save = (changes: object) =>
    merchant.post('mall_merchant_goods/edit', { ...of, type: 1, ...nested({ ...data, ...changes }) })
  expect(await save({ title: '新名字' })).toMatchObject({ code: 1 })
  expect(stockOf(office, goods, [])).toBe(data.stock - 2)
  const [row] = (await merchant.get('mall_merchant_goods/index', { shoptype: 'o2o' })).data
  expect(row).toMatchObject({ title: '新名字', volume: goods.volume + 2 })
  await save({ stock: 7 })
  expect(stockOf(office, goods, [])).toBe(7)
})

it.each([
  [[5, 0, 20], 40, [10, 10, 20]],
  [[5, 0, 20], 27, [5, 2, 20]],
  [[0, 0, 0], 7, [2, 2, 3]],
  [[5, 1, 20], 12, [5, 1, 6]],
  [[5, 1, 20], 2, [1, 1, 0]],
])('changes a stock of %j pieces to %i in all', (before, total, after) => {
  const office = new Office()
  const variants = before.map((stock, index) => ({ attr: [String(index)], price: 100, stock }))
  const goods = { ...openingGoods.Z[0], variants }
  restock(office, goods, total)
  const stocks = variants.map(({ attr }) => stockOf(office, goods, attr))
  expect(stocks.toSorted()).toEqual(after.toSorted())
})

it('gives a valid form for all goods of a shop', async () => {
  const { merchant } = people()
  for (const [letter, shoptype, store] of [
    ['Z', 'mall', '601'],
    ['O', 'o2o', '701'],
  ] as const)
    for (const { id, stock } of openingGoods[letter].filter((goods) => goods.store.id === store)) {
      const { data } = await merchant.post('mall_merchant_goods/edit', { shoptype, goods_id: id })
      const saved = await merchant.post('mall_merchant_goods/edit', {
        shoptype,
        goods_id: id,
        type: 1,
        ...nested(data),
      })
      expect(saved, `${data.title} ${stock}`).toMatchObject({ code: 1 })
      const again = await merchant.post('mall_merchant_goods/edit', { shoptype, goods_id: id })
      expect(again.data).toEqual({ ...data, status: 2 })
    }
})

it('shows the new name of a shop everywhere, and lets only its merchant change it', async () => {
  const { merchant, buyer } = people()
  const news = { shoptype: 'o2o', id: '701', type: 'shop_name', list: '何记茶馆', edit: 1 }
  expect(await buyer.post('mall_merchant_order/storeEdit', news)).toMatchObject({ code: 0 })
  expect(await merchant.post('mall_merchant_order/storeEdit', { ...news, id: '702' })).toMatchObject({ code: 0 })
  expect(await merchant.post('mall_merchant_order/storeEdit', { ...news, type: 'score' })).toMatchObject({ code: 0 })
  expect(await merchant.post('mall_merchant_order/storeEdit', news)).toMatchObject({ code: 1 })
  expect((await buyer.get('o2o_merchant/index', { store_id: '701' })).data.shop_name).toBe('何记茶馆')
  const [card] = (await buyer.get('mall_goods_list/index', { apitype: 'o2o', storeId: '701' })).data
  expect(card.sellerNick).toBe('何记茶馆')
})

it('offers a merchant’s coupon until all are taken', async () => {
  const { office, merchant, buyer } = people()
  const now = office.seconds()
  const coupon = {
    name: '老客专享',
    type: 2,
    number: 1,
    user_number: 1,
    least_price: 100,
    offset_price: 60,
    // The app sends the beginning of the last day. The coupon is valid until that day ends.
    start_time: dayAt(now).at(0),
    end_time: dayAt(now).at(0),
  }
  const make = (changes: object) =>
    merchant.post('mall_merchant_goods/couponEdit', { shoptype: 'mall', type: 5, ...nested({ ...coupon, ...changes }) })
  expect(await make({ offset_price: 61 })).toMatchObject({ code: 0 })
  expect(await make({ type: 1, goods_id: 1 })).toMatchObject({ code: 0 })
  expect(await make({})).toMatchObject({ code: 1 })

  const offered = async () =>
    (await buyer.get('mall_goods_details/couponList', { shoptype: 'mall', store_id: '601' })).data.find(
      ({ name }: { name: string }) => name === '老客专享',
    )
  const { id } = await offered()
  const take = (phone: typeof buyer) =>
    phone.get('mall_goods_details/couponReceive', { shoptype: 'mall', coupon_id: id })
  expect(await take(buyer)).toMatchObject({ code: 1 })
  expect(await take(phoneAt(office, '13800000004'))).toMatchObject({ code: 0 })
  const off = { shoptype: 'mall', type: 2, status: 0, id }
  expect(await merchant.get('mall_merchant_goods/couponEdit', off)).toMatchObject({ code: 1 })
  expect(await offered()).toBeUndefined()
})

it('shows a coupon for some goods on their page and in the shop, and keeps it valid for users who have taken it', async () => {
  const { office, merchant, buyer } = people()
  const { id, price } = openingGoods.O.find(({ store, variants }) => store.id === '701' && !variants.length)!
  const coupon = {
    name: '尝鲜',
    type: 1,
    goods_id: id,
    number: 9,
    user_number: 1,
    least_price: price / 50,
    offset_price: 1,
    start_time: office.seconds() - 10,
    end_time: office.seconds() + 86_400,
  }
  const keep = (fields: object) => merchant.post('mall_merchant_goods/couponEdit', { shoptype: 'o2o', ...fields })
  // Switches off the only other coupon of the shop.
  userByMobile(office, '13800000006')!.merchant!.rules.o2o.coupon_manage_power = 2
  expect(await keep({ type: 2, id: '2701', status: 0 })).toMatchObject({ code: 1 })
  expect(await keep({ type: 5, ...nested(coupon) })).toMatchObject({ code: 1 })

  expect((await buyer.get('o2o_details/index', { goodsid: id })).data.goods).toMatchObject({ coupon: 1 })
  const { data } = await buyer.get('mall_goods_details/couponList', { shoptype: 'o2o', store_id: '701' })
  const offered = data.find(({ name }: { name: string }) => name === coupon.name)
  await buyer.get('mall_goods_details/couponReceive', { shoptype: 'o2o', coupon_id: offered.id })
  await keep({ type: 4, id: offered.id, ...nested({ ...coupon, start_time: office.seconds() + 3600 }) })
  const settlement = await buyer.get('o2o_order_settlement', { listId: id, listNumber: 2 })
  expect(settlement.data.lists[0]).toMatchObject({ coupon: 1 })
})

it('shows the merchant’s only answer below a review', async () => {
  const { office, merchant, buyer } = people()
  const [comment] = (await merchant.get('mall_merchant_goods/commentList', { shoptype: 'o2o' })).data.data
  const answer = { shoptype: 'o2o', type: 3, id: comment.id, deep: '谢谢光临' }
  expect(await merchant.get('mall_merchant_goods/commentEdit', answer)).toMatchObject({ code: 1 })
  expect(await merchant.get('mall_merchant_goods/commentEdit', { ...answer, deep: '再来' })).toMatchObject({ code: 0 })
  office.advance(3 * day * 1000)
  const { data } = await buyer.get('o2o_evaluate/index', { shoptype: 'o2o', goodsid: comment.goods_id })
  const { create_time } = comment
  expect(data.comment).toContainEqual(expect.objectContaining({ deep: '谢谢光临', create_time }))
})

it('ends a coupon after its last day in the merchant’s time zone, even if it was saved several times', async () => {
  const { office, merchant } = people()
  const edit = (fields: object) => merchant.post('mall_merchant_goods/couponEdit', { shoptype: 'mall', ...fields })
  const listed = async () =>
    (await merchant.get('mall_merchant_goods/couponList', { shoptype: 'mall', type: 2 })).data.data.find(
      ({ name }: { name: string }) => name === '远方',
    )
  // In the merchant's time zone, days begin eight hours earlier.
  const last = dayAt(office.seconds()).at(24 + 16)
  const coupon = {
    name: '远方',
    type: 2,
    number: 9,
    user_number: 1,
    least_price: 100,
    offset_price: 10,
    start_time: office.seconds(),
    end_time: last,
  }
  await edit({ type: 5, ...nested(coupon) })
  for (const _ of [1, 2]) {
    const { id, end_time } = await listed()
    expect(end_time).toBe(last + day - 1)
    const { data } = await edit({ type: 3, id })
    expect(data.end_time).toBe(last)
    expect(await edit({ type: 4, id, ...nested(data) })).toMatchObject({ code: 1 })
  }
})

it('leaves the invented coupons and reviews as they are when goods are changed or added', async () => {
  const { office, buyer } = people()
  const offered = async () =>
    (await buyer.get('mall_goods_details/couponList', { shoptype: 'mall', store_id: '601' })).data
  const written = async (goodsid: string) => (await buyer.get('o2o_evaluate/index', { shoptype: 'mall', goodsid })).data
  const { id, pictures: shown } = openingGoods.Z.find(({ store }) => store.id === '601')!
  const before = [await offered(), await written(id)]

  const ware = { letter: 'Z', storeId: '601', stand: stands.onSale, isSubmitted: true, reason: '', time: 0 } as const
  const filledIn = { discount_price: '999', supply_price: '900' }
  keepWare(office, { ...ware, id, filledIn, pictures: [...shown, ...shown] })
  for (let more = 0; more < 3; more++)
    keepWare(office, { ...ware, filledIn: { ...filledIn, title: '茶' }, pictures: shown })
  expect([await offered(), await written(id)]).toEqual(before)
})

it.each(['mall', 'o2o'])('doesn’t change goods of the shop %s that leave the shelf and come back', async (shoptype) => {
  const { office, merchant } = people()
  const letter = shoptype === 'mall' ? 'Z' : 'O'
  const shelf = () =>
    openingGoods[letter].map(({ id }) => findAnyGoods(office, letter, id)).filter((one) => isTheirs(one!))
  const isTheirs = ({ store }: { store: { id: string } }) => ['601', '701'].includes(store.id)
  const before = shelf()
  for (const goods of before)
    for (const status of [0, 1])
      expect(await merchant.get('mall_merchant_goods/status', { shoptype, status, goods_id: goods!.id })).toMatchObject(
        { code: 1 },
      )
  expect(shelf()).toEqual(before)
})

it('changes only the title if the merchant has changed only that', async () => {
  const { office, merchant } = people()
  for (const goods of openingGoods.Z.filter(({ store }) => store.id === '601')) {
    const of = { shoptype: 'mall', goods_id: goods.id }
    const { data } = await merchant.post('mall_merchant_goods/edit', of)
    // The app sends switches as "true", and fills in missing fields with 0.
    const list = {
      ...data,
      title: '新茶',
      balance: true,
      integral: true,
      is_live_broadcast: true,
      is_hot: 0,
      end_time: 0,
    }
    await merchant.post('mall_merchant_goods/edit', { ...of, type: 1, ...nested(list) })
    expect(findAnyGoods(office, 'Z', goods.id)).toEqual({ ...goods, title: '新茶' })
  }
})
