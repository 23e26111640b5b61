import { expect, it } from 'vitest'
import { changeStore, openingGoods, openShop } from '../wares/shelves.ts'
import { choiceText, type MallGoods, type ShopLetter } from '../wares/goods.ts'
import { stockOf, takeStock } from '../wares/stock.ts'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'
import { step, type StepName } from './cases.ts'
import { move } from './moves.ts'
import { caseOf } from './orders.ts'
import { place } from './place.ts'
import { openCase } from './requests.ts'
import { callService } from './customer-service.ts'
import { payOrder } from './stories.ts'
import { handOver } from './vouchers.ts'
import type { CaseKind, Order } from './state.ts'

const hour = 60 * 60_000
const day = 24 * hour

const goodsAt = (isFit: (goods: MallGoods) => boolean, letter: ShopLetter = 'Z') =>
  openingGoods[letter].find((goods) => !goods.quota && !goods.grants && !goods.level && isFit(goods))!

/** Goods of a merchant, of the operator's own shop, and of a merchant's local shop. */
const tea = goodsAt(({ store, variants }) => store.id === '601' && variants.length > 1)
const socks = goodsAt(({ store, variants }) => store.id !== '601' && variants.length > 1)
const meal = goodsAt(({ store }) => store.id === '701', 'O')

function bought(
  goods: MallGoods,
  { pickUp = false, isReceived = false, isShipped = false, office = new Office() } = {},
) {
  const { user } = phoneAt(office, '13800000003')
  const receiver = { name: '周可可', mobile: user.mobile, address: '浙江省杭州市' }
  const attr = goods.variants[0]?.attr ?? []
  const [order] = place(office, user, [{ goods, attr, count: 1, pickUp }], { receiver }) as Order[]
  payOrder(office, order)
  if (isShipped || isReceived) move(office, order, 'ship', 'merchant')
  if (isReceived) move(office, order, 'receive', 'buyer')
  const complain = (kind: CaseKind, ...names: StepName[]) => {
    const problem = openCase(office, order, {
      kind,
      reason: '质量问题',
      explanation: '',
      pictures: [],
      wanted: order.choice,
    })
    const claim = caseOf(office, order)!
    expect([problem, ...names.map((name) => step(office, claim, name))].filter(Boolean)).toEqual([])
    return claim
  }
  return { office, order, complain }
}

it.each<[string, MallGoods, { pickUp?: boolean }, days: number]>([
  ['that a merchant never sends', tea, {}, 2],
  ['that a local merchant never delivers', meal, {}, 2],
  ['that the buyer never picks up', meal, { pickUp: true }, 90],
])('refunds goods %s', (_, goods, more, days) => {
  const { office, order } = bought(goods, more)
  office.advance(days * day - hour)
  expect(order.state).toBe('paid')
  office.advance(2 * hour)
  expect(order.state).toBe('refunded')
  expect(caseOf(office, order)).toMatchObject({ kind: 'refund', state: 'done' })
})

it.each<[string, CaseKind, StepName[]]>([
  ['never answers a request', 'refund', []],
  ['never pays an agreed refund', 'refund', ['agree']],
  ['never confirms the return', 'return', ['agree', 'send']],
  ['never pays for returned goods', 'return', ['agree', 'send', 'takeBack']],
  ['refuses to pay for returned goods', 'return', ['agree', 'send', 'takeBack', 'refuse']],
  ['never sends the goods of an exchange', 'exchange', ['agree', 'send', 'takeBack']],
])('decides against a merchant who %s', (_, kind, names) => {
  const { office, order, complain } = bought(tea, { isReceived: true })
  const claim = complain(kind, ...names)
  if (claim.state === 'refused') claim.answer = '商品没有问题'
  office.advance(5 * day)
  expect(claim.state).toBe('done')
  expect(order.state).toBe('refunded')
})

it('refunds goods if the wanted ones are sold out during the exchange', () => {
  const { office, order, complain } = bought(socks, { isReceived: true })
  const claim = complain('exchange', 'agree', 'send')
  const { attr } = socks.variants[0]
  const before = stockOf(office, socks, attr)
  takeStock(office, socks, attr, before + 1)
  office.advance(3 * day)
  expect([order.state, claim.kind, claim.state]).toEqual(['refunded', 'return', 'done'])
  expect(stockOf(office, socks, attr)).toBe(0)
  expect(choiceText(socks, attr)).toBe(order.choice)
})

it.each([
  ['have been received', { isReceived: true }],
  ['are on their way', { isShipped: true }],
])('refunds goods that %s only after their return, and settles the order if they aren’t returned', (_, where) => {
  const { office, order, complain } = bought(socks, where)
  const claim = complain('refund')
  office.advance(2 * hour)
  expect(claim).toMatchObject({ kind: 'return', state: 'agreed', returnTo: { address: expect.stringMatching(/./) } })
  office.advance(17 * day)
  expect([order.state, claim.state]).toEqual(['done', 'withdrawn'])
})

it.each<[string, CaseKind, StepName[]]>([
  ['doesn’t answer a return', 'return', []],
  ['doesn’t answer an exchange', 'exchange', []],
  ['refuses a return', 'return', ['refuse']],
])('refunds goods without a return if a shop without an address %s', (_, kind, names) => {
  const { office, order, complain } = bought(tea, { isReceived: true })
  changeStore(office, tea.store, { address: '' })
  const claim = complain(kind, ...names)
  if (claim.state === 'refused') callService(office, claim, '请处理', [])
  office.advance(3 * day)
  expect([order.state, claim.kind, claim.state]).toEqual(['refunded', 'refund', 'done'])
})

it.each<[string, MallGoods, { pickUp?: boolean; isShipped?: boolean; isReceived?: boolean }, CaseKind, object]>([
  ['a meal that was never picked up', meal, { pickUp: true }, 'refund', { kind: 'refund', state: 'done' }],
  ['goods that were never sent', tea, {}, 'refund', { kind: 'refund', state: 'done' }],
  ['goods on their way', tea, { isShipped: true }, 'refund', { kind: 'return', state: 'agreed' }],
  ['received goods', tea, { isReceived: true }, 'refund', { kind: 'return', state: 'agreed' }],
  [
    'received goods that the buyer wants to return',
    tea,
    { isReceived: true },
    'return',
    { kind: 'return', state: 'agreed' },
  ],
])('decides for the buyer of %s, even if the merchant has explained the refusal', (_, goods, where, kind, expected) => {
  const { office, complain } = bought(goods, where)
  const claim = complain(kind, 'refuse')
  callService(office, claim, '请处理', [])
  claim.answer = '商品没有问题'
  office.advance(day + 2 * hour)
  expect(claim).toMatchObject(expected)
})

it('settles the order a day after a decision, and then takes no more complaints', () => {
  const { office, order, complain } = bought(tea, { isReceived: true })
  office.advance(6.5 * day)
  complain('refund', 'withdraw')
  office.advance(0.9 * day)
  // The seven days for returns without a reason are over.
  const claim = complain('refund', 'refuse')
  expect(callService(office, claim, '请处理', [])).toBeUndefined()
  claim.answer = '商品没有问题'
  office.advance(day + hour)
  expect([claim.state, claim.isJudged, order.state]).toEqual(['refused', true, 'received'])
  office.advance(day)
  expect(order.state).toBe('done')
  expect(callService(office, claim, '请处理', [])).toBeDefined()
})

it('serves the buyers of a merchant who has closed the account', async () => {
  const { office, order } = bought(tea)
  const other = place(
    office,
    { ...phoneAt(office, '13800000002').user },
    [{ goods: tea, attr: tea.variants[0].attr, count: 1 }],
    {
      receiver: order.receiver!,
    },
  ) as Order[]
  payOrder(office, other[0])
  openCase(office, other[0], { kind: 'refund', reason: '不想要了', explanation: '', pictures: [] })
  await phoneAt(office, '13800000006').get('user/cancel')
  office.advance(3 * hour)
  expect([order.state, other[0].state]).toEqual(['shipped', 'refunded'])
})

it('refunds an unused voucher although the merchant refuses, as buyers of local shops cannot call customer service', () => {
  const { office, order, complain } = bought(meal, { pickUp: true })
  complain('refund', 'refuse')
  office.advance(day + 2 * hour)
  expect(order.state).toBe('refunded')
})

it('lets the buyer use a voucher after a refused refund, and then doesn’t refund it', () => {
  const { office, order, complain } = bought(meal, { pickUp: true })
  const claim = complain('refund')
  expect(handOver(office, order, 'merchant')).toBe('订单售后处理中')
  step(office, claim, 'refuse')
  expect(handOver(office, order, 'merchant')).toBeUndefined()
  office.advance(2 * day)
  expect([claim.state, order.state]).toEqual(['withdrawn', 'done'])
})

it('lets buyers keep goods that they were to return to a member who has closed the account', async () => {
  const office = new Office()
  const { post, user } = phoneAt(office, '13800000004')
  const { id } = openShop(office, { id: '9010005', name: '许知远的店铺' })
  user.merchant = { ...phoneAt(office, '13800000006').user.merchant!, shopId: '1', mallStoreId: id, o2oStoreId: '' }
  const { order, complain } = bought(tea, { isReceived: true, office })
  order.store = id
  const claim = complain('return')
  const returnTo = { name: '许知远', mobile: '13800000004', address: '杭州市西湖区文三路9号' }
  step(office, claim, 'agree', { returnTo })
  const buyer = phoneAt(office, '13800000003')
  const seen = async () =>
    JSON.stringify([
      await buyer.get('mall_refund_order/refundDetails', { orderid: order.id }),
      await buyer.get('mall_refund_order/dispute', { orderid: order.id }),
    ])
  expect(await seen()).toContain(returnTo.address)
  await post('user/cancel')
  expect(await seen()).not.toContain(returnTo.address)
  office.advance(2 * hour)
  expect(order.state).toBe('refunded')
})
