import { design } from '../../core/designs.ts'
import { row, rows } from './parts.ts'
import { popup } from './routes.ts'

const line = { id: 1, total_num: 2, stock: 12, quota: 5, buyTime: 5 }

/** Popups that only appear on some occasion; the device panel opens this page to show them. */
design('popups', () => [
  rows([
    row('支付方式', 'credit-card', popup('chose-pay')),
    row('购买数量', 'shopping-cart', popup('edit-goods-num', { goods: line })),
    row('选择日期', 'spiral-calendar', popup('select-date', { callbackName: 'date', title: '选择日期' })),
    row('收益平台', 'bar-chart', popup('statement')),
    row(
      '确认操作',
      'warning',
      popup('comfirm', {
        title: '提示',
        content: '确认删除该地址',
        btn: ['取消', '确认'],
      }),
    ),
  ]),
])
