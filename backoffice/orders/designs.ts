import { design } from '../core/designs.ts'
import { row, rows } from '../shell/designs/parts.ts'
import { popup, routes } from '../shell/designs/routes.ts'

const shop = { name: '何记茶铺', address: '杭州市西湖区龙井路1号', lng: 120.1201, lat: 30.2208 }

const rules = '返利在确认收货后的次月结算。<br>退货、退款的订单没有返利。'

/** The page 帮助中心. */
design('help', () => [
  rows([
    row('常见问题', 'light-bulb', routes.help, '返利、提现、订单'),
    row('我的导师', 'person-raising-hand', popup('mentor', {}, { islogin: 1 }), '加微信'),
    row('修改邀请码', 'identification-card', popup('edit-code', {}, { islogin: 1 })),
    row('返利规则', 'open-book', popup('rule-alert', { title: '返利规则', rule: rules })),
    row('提现说明', 'money-bag', popup('hint', { title: '提现说明', rule: '满1元即可提现到支付宝。' })),
  ]),
  rows([
    row('客服电话', 'telephone-receiver', popup('phone-call', { mobile: '400-800-1234' }), '9:00–21:00'),
    row('到店咨询', 'round-pushpin', popup('bmap-comfirm', shop), shop.name),
  ]),
])
