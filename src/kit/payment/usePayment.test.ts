import { beforeEach, expect, it, vi } from 'vitest'
import { noReply } from '@/core'
import { fakeServer, logIn, type ServerCall } from '@/core/testing'
import { storage, type Plain } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { usePayment, type Purchase } from './usePayment'

const calls = { 0: 'shop/balance', 1: 'shop/alipay', 2: 'shop/wechat' }
const wechatOrder = { orderId: 'w1' }
const good = {
  'shop/balance': { code: 1 },
  'shop/alipay': { code: 1, data: 'order=a1' },
  'shop/wechat': { code: 1, data: wechatOrder },
}

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone()
  logIn()
  storage.set('pay_password', '1')
  phone.partners.payment.alipay = vi.fn(async () => ({ code: '9000' }))
  phone.partners.payment.wechat = vi.fn(async () => ({ status: false as const, code: -2 }))
  phone.partners.wechat.installed = () => true
})

/** After a payment the user is loaded again, too. */
const ofPayment = (calls: ServerCall[]) => calls.filter(({ endpoint }) => endpoint !== 'user/getUserInfo')

const settled = () => new Promise((done) => setTimeout(done))

it.each<[string, Partial<Purchase>, answers: Plain, result: unknown, toasts?: string[]]>([
  ['paid', { way: 1 }, good, { way: 1, outcome: 'paid' }],
  ['cancelled by the user', { way: 2 }, good, { way: 2, outcome: 'cancelled' }],
  ['nothing left to pay', { amount: '0.00' }, good, { way: 0, outcome: 'paid' }],
  [
    'nothing to pay, but no way within the app',
    { amount: 0, way: 1, calls: { 1: calls[1] } },
    good,
    { way: 1, outcome: 'paid' },
  ],
  ['refused', { way: 1 }, { 'shop/alipay': { code: 0, msg: '已失效' } }, { way: 1, outcome: 'failed' }, ['已失效']],
  ['a good reply without an order', { way: 1 }, { 'shop/alipay': { code: 1 } }, { way: 1, outcome: 'failed' }],
  ['no reply', { way: 1 }, {}, undefined, [noReply]],
])('tells how it ended: %s', async (_, purchase, answers, result, toasts = []) => {
  fakeServer(answers)
  const { pay, isPaying } = usePayment()
  expect(await pay({ calls, amount: 5, ...purchase })).toEqual(result)
  expect(phone.toasts).toEqual(toasts)
  expect(isPaying.value).toBe(false)
})

it('tells on the page below that it is paid when its user has left meanwhile', async () => {
  fakeServer(good)
  const paying = usePayment().pay({ calls, amount: 5, way: 1 })
  phone.host.isOpen = () => false
  await paying
  expect(phone.toasts).toEqual(['支付成功'])
})

it('says that WeChat is missing before an order is made', async () => {
  phone.partners.wechat.installed = () => false
  const asked = fakeServer(good)
  expect(await usePayment().pay({ calls, amount: 5, way: 2 })).toBeUndefined()
  expect([phone.toasts, asked]).toEqual([['未安装微信客户端'], []])
})

it('lets the user choose among the ways that there are, once however often they tap', async () => {
  const asked = fakeServer(good)
  const { pay } = usePayment()
  const paying = pay({ calls: { 1: calls[1], 2: calls[2] }, amount: 5, fields: { id: 3 } })
  void pay({ calls, amount: 5 })
  expect(phone.opened).toMatchObject([{ name: 'layer-chose-pay', pageParam: { noPay: 'balance' } }])
  phone.answer('pelDopayTypeVux', 1)
  expect(await paying).toEqual({ way: 1, outcome: 'paid' })
  expect(ofPayment(asked)).toMatchObject([{ endpoint: 'shop/alipay', fields: { id: '3' } }])

  const leaving = pay({ calls, amount: 5 })
  phone.answer()
  expect(await leaving).toBeUndefined()
  expect(ofPayment(asked)).toHaveLength(1)
})

it("moves the user's own money only with the pay password", async () => {
  const asked = fakeServer(good)
  const { pay, keypad } = usePayment()
  const leaving = pay({ calls, amount: 5, way: 0, title: '购买5份' })
  await settled()
  expect(keypad).toMatchObject({ isshow: true, info: { title: '购买5份', money: 5 } })
  keypad.onAlert()
  expect(await leaving).toBeUndefined()
  expect(ofPayment(asked)).toEqual([])

  const paying = pay({ calls, amount: 5, way: 1, isDeducted: true })
  await settled()
  keypad.onToken('proof')
  keypad.onAlert()
  expect(await paying).toEqual({ way: 1, outcome: 'paid' })
  expect(ofPayment(asked)).toMatchObject([{ endpoint: 'shop/alipay', fields: { verifyToken: 'proof' } }])

  storage.remove('pay_password')
  expect(await pay({ calls, amount: 5, way: 0 })).toBeUndefined()
  expect(phone.opened).toMatchObject([{ name: 'pay-password' }])
  expect(ofPayment(asked)).toHaveLength(1)
})

it('makes an order with the proof, and pays what the server says is left', async () => {
  const asked = fakeServer(good)
  const { pay, keypad } = usePayment()
  const order = vi.fn(async () => ({ amount: 0, fields: { goods_order: 'A1' } }))
  const paying = pay({ calls, amount: 5, way: 1, isDeducted: true, order })
  await settled()
  keypad.onToken('proof')
  keypad.onAlert()
  expect(await paying).toEqual({ way: 0, outcome: 'paid' })
  expect(order).toHaveBeenCalledWith('proof')
  expect(ofPayment(asked)).toMatchObject([{ endpoint: 'shop/balance', fields: { goods_order: 'A1' } }])
  expect(asked[0].fields).not.toHaveProperty('verifyToken')
})

it('asks the server before it says that a payment has failed, and pays nothing twice while nobody knows', async () => {
  phone.partners.payment.alipay = vi.fn(async () => ({ code: '4000' }))
  const purchase = { calls, amount: 5, way: 1 as const, fields: { id: 3 } }
  fakeServer({ ...good, 'outside_pay/isPaid': { code: 1, data: 0 } })
  expect(await usePayment().pay(purchase)).toEqual({ way: 1, outcome: 'failed' })

  fakeServer(good)
  expect(await usePayment().pay(purchase)).toBeUndefined()
  expect(phone.toasts).toEqual([noReply])

  // A payment for something else in between changes nothing.
  fakeServer({ ...good, 'outside_pay/isPaid': { code: 1, data: 0 } })
  expect(await usePayment().pay({ ...purchase, fields: { id: 4 } })).toEqual({ way: 1, outcome: 'failed' })

  const asked = fakeServer({ ...good, 'outside_pay/isPaid': { code: 1, data: 1 } })
  expect(await usePayment().pay({ ...purchase, way: 2 })).toEqual({ way: 1, outcome: 'paid' })
  expect(ofPayment(asked)).toMatchObject([{ endpoint: 'outside_pay/isPaid', fields: { order: 'order=a1' } }])
  await usePayment().pay(purchase)
  expect(
    ofPayment(asked)
      .map(({ endpoint }) => endpoint)
      .slice(1),
  ).toEqual(['shop/alipay', 'outside_pay/isPaid'])
})

/** Pays from the balance with the right password. */
async function payWithin(purchase: Omit<Purchase, 'way'>) {
  const { pay, keypad } = usePayment()
  const paying = pay({ ...purchase, way: 0 })
  await settled()
  keypad.onToken('proof')
  keypad.onAlert()
  return paying
}

it('takes no money outside for what the balance has paid, when the answer got lost', async () => {
  fakeServer({ 'shop/alipay': good['shop/alipay'] })
  const purchase = { calls, amount: 5, fields: { id: 3 } }
  const { pay } = usePayment()
  expect(await payWithin(purchase)).toBeUndefined()

  const asked = fakeServer({ ...good, 'outside_pay/isPaid': { code: 1, data: 1 } })
  expect(await pay({ ...purchase, way: 1 })).toEqual({ way: 0, outcome: 'paid' })
  expect(ofPayment(asked)).toMatchObject([{ endpoint: 'outside_pay/isPaid', fields: { call: 'shop/balance' } }])
  expect(await pay({ ...purchase, way: 1 })).toEqual({ way: 1, outcome: 'paid' })
})

it('takes the balance once, though something else was paid from it before the answer that got lost was asked for', async () => {
  const [first, other] = [25, 10].map((amount) => ({ calls, amount, fields: { amount } }))
  fakeServer({})
  expect(await payWithin(first)).toBeUndefined()
  fakeServer(good)
  expect(await payWithin(other)).toEqual({ way: 0, outcome: 'paid' })
  const asked = fakeServer({ ...good, 'outside_pay/isPaid': { code: 1, data: 1 } })
  expect(await payWithin(first)).toEqual({ way: 0, outcome: 'paid' })
  expect(ofPayment(asked).map(({ endpoint }) => endpoint)).toEqual(['outside_pay/isPaid'])
})

it('takes no money twice for the same thing, though the first time has changed what the call tells', async () => {
  phone.partners.payment.alipay = vi.fn(async () => ({ code: '4000' }))
  const paying = (fields: Plain) =>
    usePayment().pay({ calls, amount: 5, way: 1, order: async () => ({ amount: 5, fields, identity: { shop: 6 } }) })
  fakeServer(good)
  await paying({ shop: 6, money: 30 })
  const asked = fakeServer({ ...good, 'outside_pay/isPaid': { code: 1, data: 1 } })
  expect(await paying({ shop: 6, money: 25 })).toEqual({ way: 1, outcome: 'paid' })
  expect(ofPayment(asked)).toMatchObject([{ endpoint: 'outside_pay/isPaid' }])
})
