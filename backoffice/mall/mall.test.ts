/*
 * Checks lists, package offers, pack prices and the cart, mostly through endpoint calls from a
 * test phone. The cart tests create one `Office` and share it between the phones and the direct
 * calls to `putInCart` and `cartOf`, so that all of them see the same cart. Goods are found by
 * traits such as quota and stock, not by id.
 */
import { describe, expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { cartOf, putInCart } from './cart.ts'
import { openingGoods } from '../wares/shelves.ts'

const westLake = { lng: 120.2155, lat: 30.2532, city: '杭州市' }

describe('local shops', () => {
  it('are sorted by distance, and lie in the chosen city', async () => {
    const { data } = await phoneAt().get('mall_goods_list/index', { apitype: 'o2o', attr: 'S', ...westLake })
    const distances = data.map(({ distance }: { distance: number }) => distance)
    // The copy matters: `sort` works in place, so without it both sides would be the same sorted
    // array and the test could not fail.
    expect(distances).toEqual([...distances].sort((one, other) => one - other))
    for (const { address, list } of data) {
      expect(address).toContain('杭州')
      expect(list.length).toBeGreaterThan(0)
    }
  })

  it('have no distance if the phone sends no location', async () => {
    // Without `attr` the call lists goods instead of shops.
    const { data } = await phoneAt().get('mall_goods_list/index', { apitype: 'o2o', lng: '', lat: '', city: '' })
    expect(data[0]).toMatchObject({ shop_type: 'O' })
    expect(data[0]).not.toHaveProperty('distance')
  })
})

it('sorts the results of a search by price', async () => {
  const { data } = await phoneAt().get('mall_goods_list/index', { keywords: '无线耳机', sort: 'price_asc' })
  const prices = data.map((goods: { discount_price: number }) => goods.discount_price)
  // Several different prices are needed, or the check of the order would prove little.
  expect(new Set(prices).size).toBeGreaterThan(3)
  expect(prices).toEqual([...prices].sort((one, other) => one - other))
})

it.each([
  ['an ordinary member', '13800000004', 2],
  ['a member of the next level', '13800000003', 1],
  ['an agent', '13800000002', 0],
])('offers only packages that bring a higher level: to %s', async (_who, mobile, count) => {
  const { data } = await phoneAt(new Office(), mobile).get('mall_goods_list/index', { apitype: 'mall', buyUpgrade: 1 })
  expect(data ?? []).toHaveLength(count)
})

it('never sells a larger pack for less than a smaller one', () => {
  const wrong = openingGoods.Z.flatMap(({ title, variants }) => {
    // '2.5kg' gives size 2.5 and unit 'kg'. A name without a leading number gives NaN, for which
    // each comparison is false, so colours never count as packs.
    const packs = variants.map(({ attr: [name], price }) => ({
      size: parseFloat(name),
      unit: name.replace(/^[\d.]+/, ''),
      price,
    }))
    const isCheaper = packs.some((one) =>
      packs.some((other) => one.unit === other.unit && one.size > other.size && one.price < other.price),
    )
    return isCheaper ? title : []
  })
  expect(wrong).toEqual([])
})

describe('the cart', () => {
  // With more than 5 in stock, the quota of 2 is what stops the third piece.
  const goods = openingGoods.Z.find(({ quota, variants }) => quota === 2 && variants[0].stock > 5)!
  const { attr } = goods.variants[0]

  it('lets only its owner change amounts, within the stock and the limit', async () => {
    const office = new Office()
    const [phone, other] = [phoneAt(office, '13800000003'), phoneAt(office, '13800000004')]
    putInCart(office, phone.user, goods, attr)
    const [line] = cartOf(office, phone.user, 'Z')
    const change = (by: typeof phone, fields: object) =>
      by.post('o2o_mall_cart/modifyAmount', { id: line.id, apitupe: 1, type: 1, ...fields })

    // `nums` sets the amount, while `num` moves it up, or down with type 2. The amount becomes 2,
    // 3 is refused, then it drops to 1, and 0 is refused.
    expect(await change(phone, { nums: 2 })).toMatchObject({ code: 1 })
    expect(await change(phone, { num: 1 })).toMatchObject({ code: 0, msg: '已达最大限购次数' })
    expect(await change(phone, { num: 1, type: 2 })).toMatchObject({ code: 1 })
    expect(await change(phone, { num: 1, type: 2 })).toMatchObject({ code: 0 })
    expect(await change(other, { nums: 2 })).toMatchObject({ code: 0 })
    expect(line.amount).toBe(1)
  })

  it('applies the limit to all variants together, and keeps lines that the limit excluded from an order', async () => {
    const office = new Office()
    const { user, post } = phoneAt(office, '13800000003')
    const goods = openingGoods.Z.find(
      ({ quota, variants }) => quota === 2 && variants.filter(({ stock }) => stock > 5).length > 1,
    )!
    const [first, second] = goods.variants.filter(({ stock }) => stock > 5)
    // Undefined means success. One piece of each variant makes 2, which uses up the quota for the
    // goods as a whole.
    for (const { attr } of [first, second]) expect(putInCart(office, user, goods, attr)).toBeUndefined()
    expect(putInCart(office, user, goods, second.attr)).toBe('已达最大限购次数')

    // There was no limit when the goods were put into the cart.
    const lines = cartOf(office, user, 'Z')
    // Writing to the line itself gets past the check in `putInCart`, so the cart now holds 1 + 2 =
    // 3 pieces against a quota of 2.
    lines[1].amount = 2
    const goodsId = lines.map(({ id }) => `${id},`).join('')
    const { lists, address } = (await post('mall_order_settlement', { type: 1, goodsId })).data
    // Here 1 marks the line that can be ordered and 0 the one that the limit excludes: the first
    // piece fits, two more do not.
    expect(lists).toMatchObject([{ lose: 1 }, { lose: 0 }])

    const { name: address_man, mobile: address_mobile, province, city } = address
    const { goods_id: good_id, goods_attr, goods_price } = lists[0]
    const wish = Object.entries({ good_id, goods_attr, goods_price, good_num: 1 })
    const order = Object.fromEntries(wish.map(([name, value]) => [`orderData[0][${name}]`, value]))
    const receiver = { address_man, address_mobile, address_site: province + city }
    // `goodsId` names both lines, but `orderData` holds only the first, so the second must still
    // be in the cart afterwards.
    expect(await post('mall_order_settlement/pay', { goodsId, ...order, ...receiver })).toMatchObject({ code: 1 })
    expect(cartOf(office, user, 'Z')).toEqual([lines[1]])
  })
})
