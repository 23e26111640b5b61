import { expect, it } from 'vitest'
import { payPassword } from '../accounts/people.ts'
import { md5 } from '../core/signature.ts'
import { Office } from '../office.ts'
import { received } from '../partners/payment.ts'
import { phoneAt } from '../testing.ts'
import { balance } from '../trade/books.ts'
import { ordersOf } from '../trade/orders.ts'

/** A merchant and a payer, who pays 50 yuan at the counter, 10 of them from the balance. */
function counter() {
  const office = new Office()
  const [payer, merchant] = [phoneAt(office, '13800000002'), phoneAt(office, '13800000006')]
  const amounts = { total_price: '50', surplus_price: '10.00', score_price: 0, money: '40.00' }
  return {
    office,
    payer,
    merchant,
    prove: async () => (await payer.post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken,
    pay: (fields: object = {}, call = 'zhipay') =>
      payer.post(`merchant_money_code/${call}`, { shopUid: merchant.user.uid, ...amounts, ...fields }),
    newest: () => ordersOf(office, payer.user)[0],
  }
}

it('asks for the pay password before it uses the balance, and refuses an amount that the payer hasn’t seen', async () => {
  const { office, payer, merchant, prove, pay, newest } = counter()
  const before = [balance(office, payer.user), newest().id]
  expect(await merchant.post('merchant_money_code/downpay', { shopUid: merchant.user.uid })).toMatchObject({ code: 0 })
  expect(await pay()).toMatchObject({ code: 0, msg: '请输入支付密码' })
  const verifyToken = await prove()
  expect(await pay({ verifyToken, money: '35.00' })).toMatchObject({ code: 0, msg: '抵扣金额已更新，请重新扫码' })
  expect(await merchant.post('mall_tenants/downSet', { edit: 1, type: 'balance', list: '0' })).toMatchObject({
    code: 1,
  })
  expect(await pay({ verifyToken })).toMatchObject({ code: 0 })
  expect(await pay({ verifyToken, shopUid: payer.user.uid })).toMatchObject({ code: 0, msg: '收款码已失效' })
  expect([balance(office, payer.user), newest().id]).toEqual(before)

  await merchant.post('mall_tenants/downSet', { edit: 1, type: 'balance', list: '1' })
  expect(await pay({ verifyToken })).toMatchObject({ code: 1 })
  expect(newest()).toMatchObject({ state: 'open', sum: { price: 5000, balance: 1000, points: 0 } })
})

it('makes one order if the phone repeats the call, and can take the whole amount from the balance', async () => {
  const { merchant, prove, pay, newest } = counter()
  await merchant.post('mall_tenants/downSet', { edit: 1, type: 'balance_bai', list: '100' })
  const whole = { surplus_price: '50.00', money: 0, orderMark: 17, verifyToken: await prove() }
  expect(await pay(whole, 'pay')).toMatchObject({ code: 1 })
  const { id } = newest()
  expect(await pay(whole, 'pay')).toMatchObject({ code: 1 })
  expect(newest()).toMatchObject({ id, state: 'done' })
})

it('offers balance that an unfinished payment holds for the next payment', async () => {
  const { office, payer, merchant, prove, pay } = counter()
  const terms = async () => (await payer.get('merchant_money_code/downpay', { shopUid: merchant.user.uid })).data.money
  const [before, offered] = [balance(office, payer.user), await terms()]
  await pay({ verifyToken: await prove() })
  expect(balance(office, payer.user)).toBe(before - 1000)
  expect(await terms()).toBe(offered)
  await pay({ verifyToken: await prove() })
  expect(balance(office, payer.user)).toBe(before - 1000)
})

it('refuses a payment that comes too late', async () => {
  const { office, payer, pay, newest } = counter()
  const { data: order } = await pay({ surplus_price: 0, money: '50.00' })
  const before = received(office)
  office.advance(16 * 60_000)
  const headers = { 'content-type': 'application/json' }
  const body = JSON.stringify({ order, outcome: 'paid' })
  const answer = await payer.request('/partners/payment', { method: 'POST', headers, body })
  expect(await answer.json()).toHaveProperty('error')
  expect(await payer.post('outside_pay/isPaid', { order })).toMatchObject({ data: 0 })
  expect([newest().state, received(office)]).toEqual(['void', before])
})

it.each([
  ['balance', '2'],
  ['balance_bai', '101'],
  ['balance_bai', '1.234'],
  ['constructor', '1'],
])('refuses to set %s to %s', async (type, list) => {
  const { merchant } = counter()
  expect(await merchant.post('mall_tenants/downSet', { edit: 1, type, list })).toMatchObject({ code: 0 })
})
