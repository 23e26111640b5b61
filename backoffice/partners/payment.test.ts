/*
 * Takes payments through their whole life: issued in the office, paid over HTTP as the cashier
 * does, then booked to a user's balance. The tests move the office's clock to reach expiry and
 * removal, so they depend on the periods in `payment.ts`.
 */
import { expect, it } from 'vitest'
import { userByUid } from '../accounts/users.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { balance, book } from '../trade/books.ts'
import { issuePayment, onPaid, type Payment } from './payment.ts'

/**
 * Declared once for the whole module, because `onPaid` throws when a name is used twice.
 */
const toppedUp = onPaid('test-top-up', (office, { uid, cents }: { uid: number; cents: number }) => {
  book(office, userByUid(office, uid)!, { purse: 'money', amount: cents, name: '余额充值' })
})

function prepare() {
  const phone = phoneAt(new Office(), '13800000004')
  const { office, user } = phone
  // The `&` in the title would split the signed text if it weren't encoded.
  const issue = (cents = 9900) =>
    issuePayment(office, { amountInCents: cents, title: '充值&提现', booking: toppedUp({ uid: user.uid, cents }) })
  const order = issue()
  const before = balance(office, user)
  return {
    ...order,
    ...phone,
    issue,
    // Measured against the balance from before, since the user may already have money.
    gained: () => balance(office, user) - before,
    async pay(order: string, outcome = 'paid') {
      const headers = { 'content-type': 'application/json' }
      const body = JSON.stringify({ order, outcome })
      return (await phone.request('/partners/payment', { method: 'POST', headers, body })).json()
    },
  }
}

it('is booked when it is paid, and only once, whichever way it is paid', async () => {
  const { alipay, wechat, request, pay, gained } = prepare()
  const bill = await request(`/partners/payment?${new URLSearchParams({ order: alipay })}`)
  expect(await bill.json()).toMatchObject({ amountInCents: 9900, title: '充值&提现', state: 'open' })

  expect(await pay(alipay, 'cancelled')).toEqual({ outcome: 'cancelled' })
  expect(gained()).toBe(0)
  expect(await pay(alipay)).toEqual({ outcome: 'paid' })
  // Both order texts carry the same payment id, so paying one closes the other.
  expect(await pay(JSON.stringify(wechat))).toEqual({ error: '订单已支付或已失效' })
  expect(gained()).toBe(9900)
})

it('is refused when the order was tampered with or is old', async () => {
  const { office, alipay, wechat, pay, gained } = prepare()
  const tampered = [
    alipay.replace('total_amount=99.00', 'total_amount=0.01'),
    alipay.replace(/&sign=.*/, ''),
    JSON.stringify({ ...wechat, nonceStr: 'other' }),
    '{"orderId":',
  ]
  for (const order of tampered) expect(await pay(order)).toEqual({ error: '订单信息有误' })
  // Three hours is past the two hours of validity but within the 24 hours of storage, so the
  // answer is "expired" and not "unknown".
  office.advance(3 * 60 * 60_000)
  expect(await pay(alipay)).toEqual({ error: '订单已支付或已失效' })
  expect(gained()).toBe(0)
})

it('is kept once for whoever asks again and again, and no longer than anybody wants to pay it', () => {
  const { office, id, issue } = prepare()
  const ids = () =>
    Object.entries(office.data.payments as Record<string, Payment>).flatMap(([id, { state }]) =>
      state === 'open' ? id : [],
    )
  // The same user and cents give an equal booking, which finds the open payment again.
  for (let times = 0; times < 3; times++) expect(issue().id).toBe(id)
  expect(ids()).toEqual([id])
  office.advance(25 * 60 * 60_000)
  // 100 cents make a different booking, so a new id is needed. The search for it deletes the first
  // payment, which is 25 hours old.
  const { id: other } = issue(100)
  expect(ids()).toEqual([other])
})
