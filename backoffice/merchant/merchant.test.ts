/*
 * Tests the merchant's calls from end to end, with a simulated office and the phones of a buyer
 * and a merchant. Most tests start with `sold`, which places and pays an order, and then send
 * calls as the app does. Where time matters, they move the office's clock with `advance` instead
 * of waiting. In the replies, `code` 1 means that a call succeeded and 0 that it was refused. Each
 * test has an office of its own, so they share no state.
 */
import { expect, it } from 'vitest'
import { phoneAt, picture } from '../testing.ts'
import { Office } from '../office.ts'
import { changeStore, findStore, openingGoods } from '../wares/shelves.ts'
import { pay } from '../partners/payment.ts'
import { balance } from '../trade/books.ts'
import { step } from '../trade/cases.ts'
import { move, takingsOf } from '../trade/moves.ts'
import { caseOf } from '../trade/orders.ts'
import { preparePayment } from '../trade/pay.ts'
import { place } from '../trade/place.ts'

/**
 * In milliseconds, as `advance` takes them, unlike the `day` of the calendar, which counts
 * seconds.
 */
const day = 24 * 60 * 60_000

/** A paid order at a merchant's shop, with the phones of the buyer and the merchant. */
function sold(letter: 'Z' | 'O') {
  const office = new Office()
  const [buyer, merchant] = [phoneAt(office, '13800000003'), phoneAt(office, '13800000006')]
  // Takes goods from the merchant's own two stores, and none with a quota, which could get in the
  // way of the order.
  const goods = openingGoods[letter].find(({ store, quota }) => ['601', '701'].includes(store.id) && !quota)!
  // Picks a variant that is in stock. Goods without such a variant are ordered with an empty
  // choice.
  const attr = goods.variants.find(({ stock }) => stock)?.attr ?? []
  const receiver = { name: '周可可', mobile: '13800000003', address: '浙江省杭州市' }
  const placed = place(office, buyer.user, [{ goods, attr, count: 1, pickUp: true }], { receiver })
  // `place` reports a refusal as a text. Throwing it shows the reason at once, instead of a
  // confusing failure later in the test.
  if (typeof placed === 'string') throw new Error(placed)
  const [order] = placed
  pay(office, preparePayment(office, [order], 'alipay')!.alipay)
  return { office, buyer, merchant, order }
}

it('lets the merchant send a parcel, and pays the merchant when the goods can no longer be returned', async () => {
  const { office, buyer, merchant, order } = sold('Z')
  const list = async (orderStatus: string) =>
    (await merchant.get('mall_merchant_order', { shoptype: 'mall', orderStatus })).data.map(
      ({ id }: { id: number }) => id,
    )
  expect(await list('delivery')).toContain(order.id)
  const parcel = { shoptype: 'mall', id: order.id, type: 4, 'list[express_id]': 2, 'list[courier_number]': 'ZT9' }
  // The buyer sends the very same fields, so the refusal can only come from who is calling.
  expect(await buyer.post('mall_merchant_order/edit', parcel)).toMatchObject({ code: 0 })
  expect(await merchant.post('mall_merchant_order/edit', parcel)).toMatchObject({ code: 1 })
  // A parcel can be sent only once: the second call finds the order already shipped.
  expect(await merchant.post('mall_merchant_order/edit', parcel)).toMatchObject({ code: 0 })
  expect(await list('shipped')).toContain(order.id)

  office.advance(2 * day)
  const { data } = await buyer.get('mall_order/logistics', { orderid: order.id })
  expect(data).toMatchObject({ number: 'ZT9', expName: '中通快递', wuliu: { result: { deliverystatus: 3 } } })

  expect(await buyer.post('mall_order_operation/confirmreceipt', { orderid: order.id })).toMatchObject({ code: 1 })
  const before = balance(office, merchant.user, 'shop')
  // The extra second takes the clock past the end of the seven days in which the goods can be
  // returned.
  office.advance(7 * day + 1000)
  expect(order.state).toBe('done')
  // Checks only a lower limit, because other orders of the shop may bring money in the same week.
  expect(balance(office, merchant.user, 'shop')).toBeGreaterThanOrEqual(before + takingsOf(order))
})

it('accepts the buyer’s code at the counter once', async () => {
  const { buyer, merchant, order } = sold('O')
  const { data } = await buyer.get('mall_order/details', { type: 'o2o', orderId: order.id })
  expect(data).toMatchObject({ isend: 1, verify_num: 0, status: 2 })
  // The code at the counter consists of the buyer's id and the password from the order's details.
  const code = { orderUid: buyer.user.uid, orderPassword: data.verify_password }
  expect(await buyer.get('mall_order/codeorder', code)).toMatchObject({ code: 0 })
  expect((await merchant.get('mall_order/codeorder', code)).data).toMatchObject({ id: order.id, verify_num: 0 })
  // Both calls start before either has finished, as with a double tap. Exactly one may succeed,
  // and since it doesn't matter which, the results are sorted before they are compared.
  const codes = [1, 2].map(async () => (await merchant.post('mall_order/submit', { orderid: order.id, num: 1 })).code)
  expect((await Promise.all(codes)).sort()).toEqual([0, 1])
  expect((await merchant.get('mall_order/codeorder', code)).data.verify_num).toBe(1)
})

it('lets customer service decide if the merchant refuses a refund and doesn’t explain it', async () => {
  const { office, buyer, merchant, order } = sold('Z')
  const ask = { orderid: order.id, couse: '质量问题', main_type: 0 }
  expect(await buyer.post('mall_refund_order/orderRefund', ask)).toMatchObject({ code: 1 })
  const [row] = (await merchant.get('mall_merchant_order/refundList', { type: 'mall' })).data
  expect(row).toMatchObject({ order_id: order.id, refund_status: '申请退款中', mall_refunds_status: 1 })
  const decide = (fields: object) => merchant.post('mall_merchant_refund_order/operation', { id: row.id, ...fields })
  // Reads the order anew each time, since the test compares the value before and after the
  // merchant's decision.
  const disputes = async () => (await merchant.get('mall_order/details', { orderId: order.id })).data.refunds_status
  expect(await disputes()).toBe(1)
  // Here `isagree: 1` refuses the refund, in spite of its name: the buyer can ask customer service
  // afterwards.
  expect(await decide({ isagree: 1, refundReason: '已备货' })).toMatchObject({ code: 1 })
  // After the refusal, the merchant can send the goods.
  expect(await disputes()).toBe(0)

  const call = { orderid: order.id, explain: '还没发货', refund_img: picture }
  expect(await buyer.get('mall_refund_order/applyIntervention', call)).toMatchObject({ code: 1 })
  // Customer service can be called in only once for a case.
  expect(await buyer.get('mall_refund_order/applyIntervention', call)).toMatchObject({ code: 0 })
  // The merchant lets a day pass without a word, and so the decision goes to the buyer. The money
  // still isn't back: the merchant's call below pays it.
  office.advance(day + 1000)
  const { data } = await buyer.get('mall_refund_order/refundDetails', { orderid: order.id })
  expect(data).toMatchObject({ refund_status: '同意退款,待退款', is_intervention: 2 })
  expect(await merchant.post('mall_merchant_refund_order/orderRefund', { id: row.id })).toMatchObject({ code: 1 })
  expect((await buyer.get('mall_order/details', { orderId: order.id })).data.refunds_status).toBe('退款成功')
})

it('has waiting orders and complaints at both shops of the merchant on the first day', async () => {
  const merchant = phoneAt(new Office(), '13800000006')
  const waiting = async (shoptype: string) => {
    const { dfmoney, dfcargo, refund } = (await merchant.get('mall_tenants/statistical', { shoptype })).data
    // Holds only if unpaid orders, orders to be sent and open cases are all there; one zero makes
    // it false.
    return [dfmoney, dfcargo, refund].every((count) => count > 0)
  }
  expect(await Promise.all(['mall', 'o2o'].map(waiting))).toEqual([true, true])
})

it('suggests the courier from the shop’s settings, and stores only the end of its secret key', async () => {
  const { merchant, order } = sold('Z')
  const choose = (fields: object) =>
    merchant.post('mall_merchant_order/logisticsSet', { edit: 1, id: '501', type: 'express_company', ...fields })
  // Shop '502' isn't the merchant's mall shop, so a valid courier is refused too. The next call
  // has the right shop but an unknown courier.
  expect(await choose({ list: '中通快递', id: '502' })).toMatchObject({ code: 0 })
  expect(await choose({ list: '飞鸽' })).toMatchObject({ code: 0 })
  expect(await choose({ list: '中通快递' })).toMatchObject({ code: 1 })
  // Type 3 only reads the form for the parcel, while type 4 in the first test sends it. The
  // courier chosen above comes back as `express_id` 2.
  const { data } = await merchant.post('mall_merchant_order/edit', { shoptype: 'mall', id: order.id, type: 3 })
  expect(data.list).toMatchObject({ express_id: 2, address_name: '周可可' })

  await choose({ type: 'express_api', list: 'secret-key-1234' })
  // Without `edit` the call reads the settings. Of the key, only the last four characters come
  // back.
  expect((await merchant.post('mall_merchant_order/logisticsSet')).data.express_api).toBe('******1234')
})

it('has goods returned to the address in the settings for parcels', async () => {
  const { office, buyer, merchant, order } = sold('Z')
  // Replaces the address of the store itself, so that the address expected at the end can only
  // come from the settings.
  changeStore(office, findStore(office, order.store)!, { address: '' })
  const address = '浙江省杭州市上城区河坊街1号'
  await merchant.post('mall_merchant_order/logisticsSet', { edit: 1, id: '501', type: 'address', list: address })
  // Moves the order directly, without the calls of the app, because a return needs goods that have
  // been received.
  move(office, order, 'ship', 'merchant')
  move(office, order, 'receive', 'buyer')
  await buyer.post('mall_refund_order/orderRefund', { orderid: order.id, couse: '质量问题', main_type: 1 })
  // The merchant doesn't answer for two days, after which the return counts as agreed.
  office.advance(2 * day + 1000)
  const { data } = await buyer.get('mall_refund_order/refundDetails', { orderid: order.id })
  expect(data).toMatchObject({ refunds_status: '同意退货,等待买家发货', return_address: address })
})

it('gives the same sales of the week on the home page and in the chart', async () => {
  const { merchant } = sold('Z')
  const { data } = await merchant.get('mall_tenants/statistical', { shoptype: 'mall' })
  // 'M' in the chart and 'mall' on the home page stand for the same orders, and 'week' gives the
  // same seven days, so the lists must match day by day.
  const chart = (await merchant.post('mall_merchant_order/getStatisticalChart', { title: 'M', time: 'week' })).data
  expect(data.ycountData).toEqual(chart.barchart.order_payment_price)
  // The last number is today's, and includes the order that `sold` has just placed.
  expect(data.yycountData.at(-1)).toBeGreaterThan(0)
})

it('gives the same figures of a day on all screens, also after a refund', async () => {
  const { office, buyer, merchant, order } = sold('Z')
  // Reads the three screens and compares them with each other, before and after the refund. Index
  // 6 is today, the last of the seven days.
  const read = async () => {
    const { ycountData, yycountData } = (await merchant.get('mall_tenants/statistical', { shoptype: 'mall' })).data
    const chart = await merchant.post('mall_merchant_order/getStatisticalChart', { title: 'M', time: 'today' })
    const { today, today_price } = (await merchant.get('mall_tenants/mallando2oanddown')).data
    const { order_num, order_payment_num, order_payment_price, order_refund_price } = chart.data.summary
    expect([order_num, order_payment_price]).toEqual([yycountData[6], ycountData[6]])
    expect(today.mall.num).toBe(order_payment_num)
    // Compares loosely, because adding yuan with decimals can leave tiny differences.
    expect(today_price).toBeCloseTo(today.mall.earning + today.o2o.earning)
    return { sales: order_payment_price, back: order_refund_price, left: today.mall.earning }
  }
  // The shop has other orders from the start, so the test looks at differences and not at absolute
  // amounts.
  const before = await read()
  await buyer.post('mall_refund_order/orderRefund', { orderid: order.id, couse: '不想要了', main_type: 0 })
  // Agrees and refunds without moving the clock, so that sale and refund fall into the same
  // period.
  step(office, caseOf(office, order)!, 'agree')
  step(office, caseOf(office, order)!, 'refund')
  const after = await read()
  // The refund doesn't lower the sales. It appears as an amount of its own, with the postage, and
  // lowers only the merchant's income.
  expect(after.sales).toBe(before.sales)
  expect(after.back - before.back).toBeCloseTo((order.sum.goods + order.sum.postage) / 100)
  expect(before.left - after.left).toBeCloseTo(takingsOf(order) / 100)
})

it('changes the phone number of a shop, but not that of its owner', async () => {
  const { office, post, get, user } = phoneAt(new Office(), '13800000006')
  const codeFor = async (mobile: string) => {
    await get('mobile_verify_code/index', { mobile })
    return office.sms.find((text) => text.mobile === mobile)!.code
  }
  const list = '13900000099'
  // Asks for a new code for each attempt, so that a refusal isn't due to a code that was used
  // before.
  const change = async (id = '501') =>
    post('Mall_Merchant_Order/storeEdit', { shoptype: 'shop', id, type: 'mobile', list, code: await codeFor(list) })
  // The code for the new number isn't enough: the merchant must first confirm the old one, which
  // the next call does.
  expect(await change()).toMatchObject({ code: 0, msg: '请先验证原手机号' })
  await get('mobile_verify_code/checkCode', { mobile: user.mobile, code: await codeFor(user.mobile) })
  // Even after that, an id that isn't the shop's own is refused.
  expect(await change('502')).toMatchObject({ code: 0 })
  expect(await change()).toMatchObject({ code: 1 })
  expect(await get('Mall_Merchant_Order/store', { shoptype: 'shop' })).toMatchObject({ data: { mobile: list } })
  expect(user.mobile).toBe('13800000006')
})
