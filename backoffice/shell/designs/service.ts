import { iconAddress } from '../../core/addresses.ts'
import type { ModuleItem, PageModule, Route } from '../../core/designs.ts'
import { card } from './parts.ts'
import { page } from './routes.ts'

/** A popup over the page on which its row stands. */
const popup = (name: string, pageParam: Record<string, unknown> = {}, more: Partial<Route> = {}): Route =>
  page(`layer/${name}`, `layer-${name}`, pageParam, { openType: 'frame', ...more })

const row = (text: string, illustration: string, route: Route, hint = ''): ModuleItem => ({
  text,
  imgurl: iconAddress(illustration),
  // A list of tools shows this beside the arrow.
  color: hint,
  route,
})

const rows = (dataset: ModuleItem[]): PageModule => ({
  moduleName: 'Listtool',
  public: card(),
  private: { textcolor: '#333333', remarkcolor: '#999999' },
  dataset,
})

const shop = { name: '何记茶铺', address: '杭州市西湖区龙井路1号', lng: 120.1201, lat: 30.2208 }

const rules = '返利在确认收货后的次月结算。<br>退货、退款的订单没有返利。<br>每位用户每天最多提现一次。'

/** What helps a user who is stuck. */
export const service: PageModule[] = [
  rows([
    row('我的导师', 'person-raising-hand', popup('mentor', {}, { islogin: 1 }), '加微信'),
    row('修改邀请码', 'identification-card', popup('edit-code', {}, { islogin: 1 })),
    row('返利规则', 'open-book', popup('rule-alert', { title: '返利规则', rule: rules })),
    row('提现说明', 'money-bag', popup('hint', { title: '提现说明', rule: '满1元即可提现到支付宝。' })),
  ]),
  rows([
    row('客服电话', 'telephone-receiver', popup('phone-call', { mobile: '400-800-1234' }), '9:00–21:00'),
    row('到店咨询', 'round-pushpin', popup('bmap-comfirm', shop), shop.name),
  ]),
]

const line = { id: 1, total_num: 2, stock: 12, quota: 5, buyTime: 5 }

/** Popups that only appear on some occasion; the device panel opens this page to show them. */
export const popups: PageModule[] = [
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
]
