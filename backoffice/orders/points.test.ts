import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { exchangesOf, refuseExchange } from './exchanges.ts'
import { pointsGoods } from './points-goods.ts'

const hour = 60 * 60 * 1000
const { id: goodsId, score } = pointsGoods[0]

async function shopper() {
  const phone = phoneAt(new Office(), '13800000003')
  const { address } = (await phone.post('score_goods/scoreDetail', { id: goodsId })).data
  const take = (more: object) =>
    phone.post('score_goods/duiYes', { goodsId, goodsNum: 2, addressId: address.id, scoreNum: 1, ...more })
  const status = async () => (await phone.get('score_goods/getOrederList')).data[0].status
  const balance = async () => (await phone.get('score_goods/index')).data.score
  return { ...phone, take, status, balance }
}

it('exchanges points once at the server’s price, and updates the points, their bills and the stock', async () => {
  const { take, balance, get, post } = await shopper()
  const { stock, user_score } = (await post('score_goods/scoreDetail', { id: goodsId })).data.score
  expect(await take({ callMark: 7 })).toMatchObject({ code: 1 })
  expect(await take({ callMark: 7 })).toMatchObject({ code: 1 })
  expect(await balance()).toBe(user_score - 2 * score)
  expect((await get('user_score/index')).data[0]).toMatchObject({ name: '兑换', score: 2 * score })
  expect((await post('score_goods/scoreDetail', { id: goodsId })).data.score.stock).toBe(stock - 2)
})

it.each([
  ['more points than there are', { goodsNum: 100 }],
  ['a negative number of pieces', { goodsNum: -1 }],
  ['half a piece', { goodsNum: 0.5 }],
  ["another user's address", { addressId: 1 }],
  ['goods that are sold out', { goodsId: pointsGoods.find(({ count, gone }) => count === gone)!.id }],
])('refuses %s', async (_, fields) => {
  const { take, balance } = await shopper()
  const before = await balance()
  expect(await take(fields)).toMatchObject({ code: 0 })
  expect(await balance()).toBe(before)
})

it('sends exchanged goods, and can return the points only before that', async () => {
  const { office, user, take, status, balance, get } = await shopper()
  await take({})
  expect(await status()).toBe(0)
  expect((await get('score_goods/logistics', { orderid: 1 })).data).toMatchObject({ wuliu: '' })
  office.advance(30 * hour)
  expect(await status()).toBe(2)
  const { wuliu } = (await get('score_goods/logistics', { orderid: 1 })).data
  expect(wuliu.result).toMatchObject({ deliverystatus: 1, list: expect.any(Array) })
  expect(refuseExchange(office, exchangesOf(office, user)[0])).toBeTruthy()

  const before = await balance()
  await take({})
  expect(refuseExchange(office, exchangesOf(office, user)[0])).toBeUndefined()
  expect([await status(), await balance()]).toEqual([4, before])
})
