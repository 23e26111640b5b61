/*
 * Adds the icons for rebate shops, travel, the privilege card and friends' orders when it is
 * loaded; it exports nothing, so importing it is enough.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage, routes } from '../shell/designs/routes.ts'

entries('home', 45, [icon('商城返利', 'department-store', routes.rebateShops)])

entries('home', 61, [icon('旅行返利', 'luggage', routes.tour)])

entries('tools', 40, [icon('特权卡', 'credit-card', routes.privileges)])

entries('earning', 61, [
  icon('返利推广', 'shopping-bags', ownPage('rebate/rebate-order-win', 'rebate-order', { status: '1' }), {
    remark: '好友的订单',
  }),
])
