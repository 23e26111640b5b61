import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
// Has to be the first import of the back office: some of the modules below import each other.
import { phoneAt } from './testing.ts'
import { payPassword } from './accounts/people.ts'
import { md5 } from './core/signature.ts'
import { goodsOn } from './goods/catalogue.ts'
import { openingGoods } from './wares/shelves.ts'
import { Office } from './office.ts'
import { pointsGoods } from './orders/points-goods.ts'
import { pay } from './partners/payment.ts'
import { placeTaobaoOrder } from './partners/taobao.ts'
import { Database } from './store/database.ts'
import { Store } from './store/index.ts'
import { balance } from './trade/books.ts'
import { ordersOf } from './trade/orders.ts'
import { preparePayment } from './trade/pay.ts'
import { place } from './trade/place.ts'
import type { Order } from './trade/state.ts'

const day = 24 * 60 * 60_000

const member = '13800000001'
const merchant = '13800000006'

function investor(office = new Office()) {
  const phone = phoneAt(office, member)
  const prove = async () => (await phone.post('user/payValidation', { payPassword: md5(payPassword) })).data.verifyToken
  const transfer = async (callMark: string, money = 1) =>
    phone.post('block/transfer', { type: 0, money, callMark, verifyToken: await prove() })
  return { ...phone, prove, transfer, coins: () => balance(office, phone.user, 'coins') / 100 }
}

type Phone = ReturnType<typeof investor>
type Fields = Record<string, string | number>

const tea = openingGoods.Z.find(({ store, variants, quota }) => store.id === '601' && !quota && variants[0].stock > 3)!
const { attr, price } = tea.variants[0]

function ordered({ office, user }: Phone, isPaid = false): Order {
  const receiver = { name: '林一舟', mobile: member, address: '浙江省杭州市' }
  const [order] = place(office, user, [{ goods: tea, attr, count: 1 }], { receiver }) as Order[]
  if (isPaid) pay(office, preparePayment(office, [order], 'alipay')!.alipay)
  return order
}

/** Calls that change money, points or goods: the endpoint, its fields and the caller. */
const changes: [endpoint: string, fields?: Fields | ((phone: Phone) => Fields | Promise<Fields>), caller?: string][] = [
  ['block/transfer', { type: 0, money: 1 }],
  ['user_extract/index', { type: 0, money: 30 }],
  ['sms_recall/balance', { num: 100 }],
  [
    'sms_recall/SendShortMessages',
    async ({ user, post, prove }) => {
      await post('sms_recall/balance', { num: 100, verifyToken: await prove() })
      return { user: user.uid + 1, steid: 1 }
    },
  ],
  ['daily_clock/balance', { num: 2 }],
  ['billing_robot/successOnLine'],
  ['leve_up/alipayOrderPayment', { id: 1, type: 'month' }, '13800000004'],
  [
    'merchant_money_code/pay',
    async ({ office }) => {
      const payee = phoneAt(office, merchant)
      await payee.post('mall_tenants/downSet', { edit: 1, type: 'balance_bai', list: '100' })
      return { shopUid: payee.user.uid, total_price: 5, surplus_price: 5, money: 0 }
    },
  ],
  [
    'mall_order_settlement/pay',
    {
      address_man: '林一舟',
      address_mobile: member,
      address_site: '浙江省杭州市',
      moneyStatus: 1,
      'orderData[0][good_id]': tea.id,
      'orderData[0][goods_attr]': `规格:${attr[0]};`,
      'orderData[0][good_num]': 1,
      'orderData[0][goods_price]': price / 100,
    },
  ],
  ['mall_order/orderdele', (phone) => ({ type: 'mall', order_id: ordered(phone).id })],
  ['mall_refund_order/orderRefund', (phone) => ({ orderid: ordered(phone, true).id, couse: '不想要了', main_type: 0 })],
  [
    'mall_merchant_order/edit',
    (phone) => ({
      shoptype: 'mall',
      id: ordered(phone, true).id,
      type: 4,
      'list[express_id]': 2,
      'list[courier_number]': 'ZT9',
    }),
    merchant,
  ],
  [
    'score_goods/duiYes',
    async ({ post }) => {
      const { id: goodsId } = pointsGoods[0]
      const { address } = (await post('score_goods/scoreDetail', { id: goodsId })).data
      return { goodsId, goodsNum: 1, addressId: address.id }
    },
  ],
  ['user_sign/signinNew'],
  ['user_sign/videoScore', async ({ get }) => (await get('user_sign/signin')) && { type: 1 }],
  [
    'tao_li_jin/getlijin',
    async ({ get }) => ({ goodsId: (await get('tao_li_jin/index')).data.goods_now[0].goods_id }),
    '13800000005',
  ],
  [
    'retrieve_order/retrieve',
    async ({ office }) => ({
      sonorder: placeTaobaoOrder(office, `https://item.taobao.com/item.htm?id=${goodsOn('tb')[0].id}`)!,
    }),
  ],
  [
    'sun_burn/submission',
    ({ office, user }) => ({
      order: ordersOf(office, user).find(({ state }) => state === 'done')!.part,
      content: '质量很好，比想象中的还要漂亮',
    }),
  ],
]

/** The data of an office as text, without the slices that change with each call. */
const stateOf = ({ data }: Office) =>
  JSON.stringify({ ...data, answers: undefined, tickets: undefined, attempts: undefined, sessions: undefined })

it.each(changes)(
  'carries out a call once if the phone repeats it because the reply got lost: %s',
  async (endpoint, input, caller) => {
    const phone = investor()
    const { office } = phone
    const { post } = caller ? phoneAt(office, caller) : phone
    const fields = typeof input === 'function' ? await input(phone) : input
    const proof = { verifyToken: await phone.prove() }
    const before = stateOf(office)
    office.faults.lose(endpoint)
    await post(endpoint, { ...fields, ...proof, callMark: 'a' })
    const after = stateOf(office)
    expect(after).not.toBe(before)

    office.faults.clear()
    expect(await post(endpoint, { ...fields, callMark: 'a' })).toMatchObject({ code: 1 })
    expect(stateOf(office)).toBe(after)
  },
)

it('carries out a call once if it comes twice at the same time', async () => {
  const { transfer, coins } = investor()
  const before = coins()
  expect(await Promise.all([transfer('a'), transfer('a')])).toMatchObject([{ code: 1 }, { code: 1 }])
  expect(coins()).toBe(before + 1)
})

it('still knows a call after many others', async () => {
  const { post, transfer, coins } = investor()
  const before = coins()
  await transfer('a')
  for (let count = 0; count < 100; count++) await post('user/userTrigger', { callMark: `b${count}` })
  expect(await transfer('a')).toMatchObject({ code: 1 })
  expect(coins()).toBe(before + 1)
})

it('knows calls that the phone repeats until they are answered for a month', async () => {
  const { office, post } = investor()
  const report = { sonorder: placeTaobaoOrder(office, `https://item.taobao.com/item.htm?id=${goodsOn('tb')[0].id}`)! }
  const retrieve = () => post('retrieve_order/retrieve', { ...report, callMark: 'a', isOwed: 1 })
  const first = await retrieve()
  expect(first).toMatchObject({ code: 1 })
  office.advance(30 * day)
  expect(await retrieve()).toEqual(first)
})

it('carries out a call after it was refused once', async () => {
  const { transfer, coins } = investor()
  const before = coins()
  expect(await transfer('a', 1e6)).toMatchObject({ code: 0 })
  expect(await transfer('a')).toMatchObject({ code: 1 })
  expect(coins()).toBe(before + 1)
})

it('reports a failure for both of two equal calls if their change can’t be written', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const office = new Office()
  const store = new Store(office, mkdtempSync(join(tmpdir(), 'office-')))
  const { transfer, coins } = investor(office)
  const before = coins()
  const write = Database.prototype.write
  const isMove = (texts: Parameters<typeof write>[0]) => texts.some(({ slice }) => slice === 'answers')
  const full = vi.spyOn(Database.prototype, 'write').mockImplementation(function (this: Database, texts) {
    if (isMove(texts)) throw new Error('The disk is full')
    write.call(this, texts)
  })
  expect(await Promise.all([transfer('a'), transfer('a')])).toMatchObject([{ code: 0 }, { code: 0 }])
  full.mockRestore()
  expect(await transfer('a')).toMatchObject({ code: 1 })
  expect(coins()).toBe(before + 1)
  store.close()
})
