/*
 * Checks the arithmetic of a settlement: postage and subtotal of one line, deductions over a whole
 * order, and limits on the number of pieces. The cases override single fields of a common line.
 * Recalculated line amounts are yuan texts with two decimals, while order amounts are whole cents,
 * so a subtotal of 50.00 counts as 5000.
 */
import { expect, it } from 'vitest'
import { amountsOf, atLocalShop, tooMany, withCount, type SettlementLine } from './lines'

const line = (more: Partial<SettlementLine> = {}) =>
  ({
    goods_id: 1,
    goods_price: '50.00',
    recordMoney: '50.00',
    total_num: 1,
    subtotal: '50.00',
    ...more,
  }) as SettlementLine

const each = { pattern: 3, content: { postage: 5, num: 3 } }
/**
 * The '0' sets no limit for free delivery. Taken as a number, 4 >= 0 would make the postage 0.
 */
const once = { pattern: 2, content: { postage: '8', num: '0' } }
/**
 * Without a `specialnum`, the general limit of 3 doesn't apply: 3 pieces cost 3 * 20 = 60.
 */
const far = {
  pattern: 3,
  content: { postage: 5, num: 3, specialaddress: '西藏自治区,新疆维吾尔自治区', specialpostage: 20 },
}

// In the unchanged cases the old postage stays as it was, and the subtotal is the goods alone: 2 *
// 50 = 100.
it.each<[string, Partial<SettlementLine>, province: string, count: number, postage: string, subtotal: string]>([
  ['for each piece', each, '浙江省', 2, '10.00', '110.00'],
  ['free from 3 pieces on', each, '浙江省', 3, '0.00', '150.00'],
  ['once for all pieces', once, '浙江省', 4, '8.00', '208.00'],
  ['higher for far provinces', far, '西藏自治区', 3, '60.00', '210.00'],
  ['unchanged without an address', each, '', 2, '5', '100.00'],
  ['unchanged for an unknown pattern', { ...each, pattern: 1 }, '浙江省', 2, '5', '100.00'],
])('calculates the postage: %s', (_, template, province, count, postage, subtotal) => {
  expect(withCount(line({ ...template, postage: '5' }), count, province)).toMatchObject({ postage, subtotal })
})

it('charges no postage for goods that are picked up at a local shop, and the same postage for any number of pieces', () => {
  const delivered = line({ recordMoney: '10.00', total_num: 2, postage: '5.00', subtotal: '25.00' })
  const fetched = atLocalShop(delivered, { pickUp: true })
  // Picking up leaves the `postage` field as it is, so switching back can add it again: 3 * 10 + 5
  // = 35.
  const more = atLocalShop(fetched, { total_num: 3 })
  expect([fetched, more, atLocalShop(more, { pickUp: false })].map(({ subtotal }) => subtotal)).toEqual([
    '20.00',
    '30.00',
    '35.00',
  ])
})

const coupon = (least_price: number, offset_price: number) =>
  ({ spent: { least_price, offset_price } }) as Partial<SettlementLine>
const pays = (balance: number, points: number) => ({
  balance: 1,
  balance_bai: balance,
  integral: 1,
  integral_bai: points,
})

// The coupon comes first: 5000 - 1000 leaves 4000. The balance takes 3000 of it, so only 1000 of
// the 2000 in points are used.
it.each<[string, SettlementLine[], object]>([
  ['no deductions', [line(), line({ subtotal: '0.10' })], { total: 5010, due: 5010 }],
  [
    'points before the balance',
    [line({ ...pays(30, 20), ...coupon(50, 10) })],
    { balance: 3000, points: 1000, due: 0 },
  ],
  [
    'no balance when the coupon pays everything',
    [line({ ...pays(30, 20), ...coupon(0, 60) })],
    { balance: 0, points: 0, coupon: 6000, due: 0 },
  ],
  ['no coupon below its least amount', [line(coupon(50.01, 10))], { coupon: 0, due: 5000 }],
  [
    'balance and points of each line',
    [line(pays(1.1, 0.2)), line(pays(2.2, 0.1))],
    { balance: 330, points: 30, due: 9640 },
  ],
])('takes off %s', (_, lines, amounts) => {
  expect(amountsOf(lines, { balance: true, points: true })).toMatchObject(amounts)
})

it.each<[string, Partial<SettlementLine>, allowed: number, refusal: string]>([
  ['the stock', { stock: 4, buyTime: '' }, 4, '数量超出当前商品库存'],
  ['the purchase limit', { stock: 9, buyTime: 3 }, 2, '数量超出范围'],
])('limits the number of pieces by %s', (_, more, allowed, refusal) => {
  // The second line has the same goods, so its piece counts towards the purchase limit: 3 - 1
  // leaves 2. The stock is compared with the count alone.
  const lines = [line(more), line({ total_num: 1 })]
  // The line must be the very object in the list. A copy would be counted as one of the others
  // too.
  expect(tooMany(lines, lines[0], allowed)).toBeUndefined()
  expect(tooMany(lines, lines[0], allowed + 1)).toBe(refusal)
})
