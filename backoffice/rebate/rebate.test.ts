/*
 * Follows a purchase from a shop's details through the member's tracking link to the booked and
 * settled order. The helpers build on each other: `track` takes address and id from `shop`, and
 * `buy` needs the link from `track`. The app's calls and the shop's page are served by one office,
 * so a test sees at once what the shop has reported.
 */
import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { balance } from '../trade/books.ts'

/**
 * A new office for each test keeps the orders of the others out of its lists.
 */
const start = () => phoneAt(new Office(), '13800000004')

type Phone = ReturnType<typeof start>

/**
 * '201' is the first shop after the platforms, which have the ids from 101 to 105.
 */
const shop = async (phone: Phone, id = '201') => (await phone.get('rebate_shop/shopDetail', { id })).data

async function track(phone: Phone) {
  const { url, plan_id: pianid } = await shop(phone)
  return (await phone.get('rebate_shop/convertLink', { url, pianid })).data as string
}

/** Buys the first goods of the shop. The shop's page sends the order twice. */
async function buy({ request }: Phone, link: string, fields: Record<string, string> = {}) {
  // The path of the goods goes before the query, which has to keep the member and the mark. '11'
  // is the first ware on the first shelf.
  const address = link.replace('?', '/wares/11?')
  // The page's form holds the order number. Both sendings use it, and by it the second is
  // recognised as a repetition.
  const number = /name="number" value="(\d+)"/.exec(await (await request(address)).text())![1]
  // `fields` comes last, so a test can replace the count or the number.
  const send = () => request(address, { method: 'POST', body: new URLSearchParams({ count: '2', number, ...fields }) })
  const replies = [await send(), await send()]
  return { number, status: replies[0].status }
}

const orders = async (phone: Phone, fields = {}) =>
  (await phone.get('order_record/index', { type: 'dm', time: 'today', ...fields })).data.list

it('pays the rebate that the shop has promised when the order is settled', async () => {
  const phone = start()
  const { office, user } = phone
  const { commission_policy: policy } = await shop(phone)
  const { number } = await buy(phone, await track(phone))
  const [order, ...others] = await orders(phone)
  // The order was sent twice, so an empty rest shows that it was booked once.
  expect(others).toEqual([])
  expect(order).toMatchObject({ goods_order: number, order_status: '已付款', adzone_name: '好市集', pay_price: 178 })
  // `parseFloat` drops the per cent sign. Yuan times per cent gives cents, which are rounded down:
  // 178 yuan at 5% would be 890 cents, or 8.9 yuan.
  expect(order.expected).toBe(Math.floor(178 * parseFloat(policy[0].commission)) / 100)
  expect((await phone.get('rebate_shop/orderDetail', { order: number })).data).toEqual([
    { title: '每日坚果30袋', total_num: 2, order_price: 178 },
  ])

  const before = balance(office, user)
  office.advance(70 * 24 * 60 * 60_000)
  // After seventy days the order is no longer one of today's, so the list is asked for all times.
  const [settled] = await orders(phone, { time: 'all', orderStatus: 'complete' })
  expect(settled).toMatchObject({ goods_order: number, order_status: '已结算' })
  // Other income may arrive in the same days, so the rebate is only a lower bound.
  expect(balance(office, user)).toBeGreaterThanOrEqual(before + Math.round(order.expected * 100))
})

it('credits no order through a changed link, and shows orders only to their buyer', async () => {
  const phone = start()
  const link = await track(phone)
  // With its first character replaced, the mark no longer fits the member, and the purchase is
  // credited to nobody.
  await buy(phone, link.replace(/mark=\w/, 'mark=x'))
  expect(await orders(phone)).toEqual([])
  const { number } = await buy(phone, link)
  const stranger = phoneAt(phone.office, '13800000005')
  expect(await stranger.get('rebate_shop/orderDetail', { order: number })).toMatchObject({ code: 0 })
})

it.each<Record<string, string>>([{ count: '0' }, { count: '1.5' }, { count: '100' }, { number: 'x' }])(
  'refuses an order with %j',
  async (fields) => {
    const phone = start()
    expect((await buy(phone, await track(phone), fields)).status).toBe(400)
    expect(await orders(phone)).toEqual([])
  },
)

it('makes links only to the named shop', async () => {
  const phone = start()
  const convert = (url: string, pianid = '201') => phone.get('rebate_shop/convertLink', { url, pianid })
  const link = await track(phone)
  expect((await convert(link)).data).toBe(link)
  expect(await convert('https://a.example/')).toMatchObject({ code: 0 })
  // The link belongs to shop 201, and `convertLink` compares it with the addresses of 202.
  expect(await convert(link, '202')).toMatchObject({ code: 0 })
  const platform = await shop(phone, '102')
  // A platform's link leads to the coupon page on the office's own site and names the member
  // without a mark.
  expect((await convert(platform.url, '102')).data).toContain(`/shop/coupons/jd?from=${phone.user.uid}`)
})
