/*
 * Checks how order records become texts and states, without a server or a page. Each table row
 * gives only the fields that matter, and `order` fills in the rest.
 */
import { expect, it } from 'vitest'
import { choiceOf, rowState, type Row } from './record'
import { newsOf, stateOf } from './order-state'

/**
 * `time` is the server's present time, so deadlines of 999 and 1001 lie just before and after it.
 * Given fields replace the defaults.
 */
const order = (fields: object) => ({ comment_status: 0, refunds_status: 0, time: 1000, ...fields }) as Row

// The last three rows are cases, as `mall_refunds_status` is set. In the mall `main_type` selects
// the field with the text; the o2o row has `main_type` 1 but still reads `refund_status`.
it.each([
  ['mall', { status: 3 }, '已发货'],
  ['o2o', { status: 3 }, '待使用'],
  ['mall', { status: 4 }, '已收货,待评价'],
  ['mall', { status: 5, comment_status: '1' }, '已完成,已评价'],
  ['o2o', { status: 5, comment_status: 1 }, '已完成'],
  ['mall', { status: 2, mall_refunds_status: 1, main_type: 2, exchange_status: '申请换货中' }, '申请换货中'],
  ['mall', { status: 4, mall_refunds_status: 1, main_type: '1', refunds_status: '拒绝退货' }, '拒绝退货'],
  ['o2o', { status: 2, mall_refunds_status: 1, main_type: 1, refund_status: '申请退款中' }, '申请退款中'],
] as const)('shows the state of a %s order or case with %o', (kind, fields, text) => {
  expect(rowState(kind, order(fields))).toBe(text)
})

// A deadline of 0 or '' becomes 0 as a number, which means that there is none.
it.each([
  ['an unpaid order after its deadline', 'mall', { status: 1, expire_time: 999 }, { text: '订单已失效', isOver: true }],
  ['an unpaid order before its deadline', 'mall', { status: 1, expire_time: '1001' }, { text: '待付款', end: '1001' }],
  ['an unpaid order without a deadline', 'mall', { status: 1, expire_time: 0 }, { text: '待付款' }],
  [
    'a parcel after the deadline for its receipt',
    'mall',
    { status: 3, automatic_time: 999 },
    { text: '待评价', isOver: true },
  ],
  ['a parcel without a deadline', 'mall', { status: 3, automatic_time: '' }, { text: '待收货' }],
  ['a paid order at a local shop', 'o2o', { status: 2 }, { text: '待使用' }],
] as const)('finds the state of %s by the server’s time', (_, kind, fields, state) => {
  // `stateOf` leaves `isOver` out before a deadline. Taking it out and putting it back makes the
  // key exist, which `toMatchObject` needs to match an expected `undefined`.
  const { isOver, ...found } = stateOf(kind, order(fields))!
  expect({ isOver, ...found }).toMatchObject({ isOver: undefined, ...state })
})

it('shortens the text of a variant to its values', () => {
  expect(choiceOf('颜色:红色;尺码:XXXL;')).toBe('红色 XXXL')
})

it('has news of a parcel once the courier has it, also about problems', () => {
  const list = [{ status: '派送中', time: '10:00' }]
  // Only progress 1 takes its text from the list here. At 0 the text is fixed although the list
  // has an entry, and 4 stands for all values above 3.
  const texts = [-1, 0, 1, 3, 4].map((deliverystatus) => newsOf({ deliverystatus, list })?.text)
  expect(texts).toEqual([undefined, '您的包裹已揽收', '派送中', '您的快递已签收', '您的快递出现异常'])
})
