/*
 * Registers a page under `popups` that lists rows in three cards. Tapping a row follows its route,
 * which opens a popup, the page for binding a WeChat account or a web page. The popups get fixed
 * sample parameters.
 */
import { design } from '../../core/designs.ts'
import { row, rows } from './parts.ts'
import { ownPage, page, popup } from './routes.ts'

/**
 * The quantity popup gets this whole object as its `goods` parameter.
 */
const line = { id: 1, total_num: 2, stock: 12, quota: 5, buyTime: 5 }

/**
 * This `url` ends up inside `pageParam`, so it doesn't replace the route's own `index/url`.
 */
const workshop = { url: '/partners/workshop', urlType: 'tengxun', title: '网页能力' }

/** Shows popups that are hard to reach otherwise, and what web pages can do. The device panel opens this page. */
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
  rows([
    row(
      '注册账号',
      'waving-hand',
      popup('comfirm', { content: '您还没有账号，是否立即注册？', btn: ['取消', '去注册'], type: 'isRegister' }),
    ),
    row('绑定微信帐号', 'speech-balloon', ownPage('user/wx-bind', 'bindWechatAccount')),
  ]),
  rows([row('网页能力', 'electric-plug', page('index/url', 'workshop', workshop))]),
])
