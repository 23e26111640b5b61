import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage, routes } from '../shell/designs/routes.ts'

entries('earning', 10, [icon('每日签到', 'spiral-calendar', routes.signIn, { remark: '领积分' })])

entries('tasks', 10, [
  icon('每日签到', 'spiral-calendar', routes.signIn),
  icon('积分商城', 'wrapped-gift', ownPage('user/score-shop-win', 'score-shop')),
])
