import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { custom, ownPage, page } from '../shell/designs/routes.ts'

entries('earning', 30, [
  icon('积分商城', 'wrapped-gift', ownPage('user/score-shop-win', 'score-shop'), { remark: '积分换好礼' }),
])

entries('tools', 10, [
  icon('收藏', 'red-heart', ownPage('user/collect-edit-win', 'collect')),
  icon('足迹', 'running-shoe', ownPage('user/foot-print', 'foot-print')),
  icon('优惠券', 'ticket', ownPage('o2o-mall/cash-coupon-win', 'mall-cash-coupon', { type: '1' })),
])

entries('tools', 30, [
  icon('找回订单', 'magnifying-glass-tilted-left', ownPage('user/order-back', 'order-back')),
  icon('找券教程', 'books', page('user/find-coupons', 'find-coupons')),
])

entries('tools', 90, [
  icon('帮助中心', 'light-bulb', custom('help', '帮助中心')),
  icon('在线客服', 'headphone', page('meiQia', 'meiQia')),
  icon('联系客服', 'telephone-receiver', page('user/service', 'service')),
])
