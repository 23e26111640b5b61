/*
 * Gives `entries` the icons of the mall and of local shops for 'home', 'orders' and 'earning';
 * these calls run on import, as nothing is exported.
 */
import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { home, ownPage } from '../shell/designs/routes.ts'

entries('home', 20, [
  icon('自营商城', 'department-store', home('mall')),
  icon('本地生活', 'convenience-store', home('o2o')),
])

entries('orders', 20, [
  icon('商城', 'shopping-cart', ownPage('o2o-mall/order-win', 'mall-order', { type: 'mall' })),
  icon('本地', 'convenience-store', ownPage('o2o-mall/order-win', 'mall-order', { type: 'o2o' })),
])

/**
 * Both icons share one route, and `type` tells them apart.
 */
const promoted = (type: string) => ownPage('o2o-mall/generalize-order-win', 'mall-generalize-order', { type })

entries('earning', 60, [
  icon('商城推广', 'package', promoted('mall'), { remark: '好友的订单' }),
  icon('本地推广', 'bento-box', promoted('o2o'), { remark: '好友的订单' }),
])
