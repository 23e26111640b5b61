import { expect, it } from 'vitest'
import { openingGoods } from '../wares/shelves.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { preparePayment } from '../trade/pay.ts'
import { place } from '../trade/place.ts'
import { pay } from './payment.ts'

/** A buyer who shows at the counter of a shop what they have paid for there. */
function atCounter(isRun: (store: string) => boolean) {
  const phone = phoneAt(new Office(), '13800000003')
  const { office, user, request } = phone
  const goods = openingGoods.O.find(({ store, quota }) => isRun(store.id) && !quota)!
  const attr = goods.variants.find(({ stock }) => stock)?.attr ?? []
  const receiver = { name: '周可可', mobile: user.mobile, address: '浙江省杭州市' }
  const [order] = place(office, user, [{ goods, attr, count: 2, pickUp: true }], { receiver }) as Exclude<
    ReturnType<typeof place>,
    string
  >
  pay(office, preparePayment(office, [order], 'alipay')!.alipay)
  const body = JSON.stringify({ text: `o2olocalhost,${user.uid},${order.voucher!.code}` })
  const headers = { 'content-type': 'application/json' }
  return { ...phone, order, scan: () => request('/partners/voucher', { method: 'POST', headers, body }) }
}

it('has the clerk hand over what was paid, once, so that the buyer can say how it was', async () => {
  const { office, order, scan, get } = atCounter((store) => store !== '701')
  expect(await (await scan()).json()).toEqual({ title: order.title })
  expect(order.voucher!.used).toBe(2)
  expect(await (await scan()).json()).toEqual({ error: '订单已核销' })
  office.advance(15 * 60_000)
  expect((await get('mall_order', { type: 'o2o', orderStatus: 'failure' })).data[0]).toMatchObject({ id: order.id })
})

it('leaves to merchants what was bought at their shops', async () => {
  const { order, scan } = atCounter((store) => store === '701')
  expect((await scan()).status).toBe(409)
  expect(order.state).toBe('paid')
})
