import { expect, it } from 'vitest'
import { canComplain, canRefund, isUndisputed, localState, mallState, type MallOrderRecord } from './record'

const later = Date.now() / 1000 + 3600
const order = (more: Partial<MallOrderRecord>) =>
  ({ status: 2, refunds_status: '', refund_record: 0, is_refund: 1, dealing_time: later, ...more }) as MallOrderRecord

it.each<[Partial<MallOrderRecord>, mall: string, local: string, isUndisputed: boolean]>([
  [{ status: 1 }, '待付款', '待付款', true],
  [{ refunds_status: '退款中' }, '待发货', '退款中', false],
  [{ refunds_status: '退款失败' }, '待发货', '退款失败', true],
  [{ refunds_status: '取消退款' }, '待发货', '待使用', true],
  [{ refunds_status: '换货中', status: 4 }, '交易关闭', '换货中', false],
  [{ status: 4, comment_status: 0 }, '已收货', '待评价', true],
  [{ status: 4, comment_status: 1 }, '已收货', '', true],
  [{ status: 20 }, '已失效', '', true],
])('shows the state of %j', (more, mall, local, undisputed) => {
  expect([mallState(order(more)), localState(order(more)), isUndisputed(order(more))]).toEqual([
    mall,
    local,
    undisputed,
  ])
})

it.each<[Partial<MallOrderRecord>, refund: boolean, complain: boolean]>([
  [{ status: 3 }, true, false],
  [{ status: 3, is_refund: 0 }, false, false],
  [{ status: 3, refunds_status: '退款失败', refund_record: 9 }, false, false],
  [{ status: 4 }, false, true],
  [{ status: 4, refunds_status: '取消退款' }, false, true],
  [{ status: 5, dealing_time: later - 7200 }, false, false],
])('tells whether the buyer of %j can ask for a refund or complain', (more, refund, complain) => {
  expect([canRefund(order(more)), canComplain(order(more))]).toEqual([refund, complain])
})
