import { entries } from '../core/designs.ts'
import { icon } from '../shell/designs/parts.ts'
import { ownPage, page, routes } from '../shell/designs/routes.ts'

/** A partner's web page in a window of the app. */
const partner = (type: string, title: string) =>
  ownPage('activity/win-tuanyou', type, { type, title, urlType: 'tengxun' })
const web = (name: string, pageParam: Record<string, unknown>) => page('index/url', name, pageParam)
const coupons = (type: string, title: string, more: Record<string, unknown>) =>
  web(`coupons-${type}`, { url: `/partners/shop/coupons/${type}`, type, title, ...more })

const taskWall = web('task-wall', { type: 'duoyounew', urlType: 'default', title: '试玩赚钱' })

entries('home', 22, [icon('饿了么', 'takeout-box', routes.takeaway)])

entries('home', 60, [
  icon('口碑红包', 'steaming-bowl', routes.localLife),
  icon('快餐点餐', 'hamburger', partner('kfc', '快餐点餐')),
  icon('优惠加油', 'fuel-pump', partner('tuanyou', '优惠加油')),
  icon('飞猪旅行', 'airplane', routes.flights),
  icon('卡券折扣', 'label', partner('sanliuwu', '卡券折扣')),
])

entries('home', 70, [
  icon('多多领券', 'ticket', coupons('pdd', '拼多多领券', { urlType: 'checkcoupon' })),
  icon('京东领券', 'package', coupons('jd', '京东领券', { urlType: 'tengxun', isActivities: 1 })),
])

entries('home', 110, [
  icon('任务赚钱', 'coin', web('task-channel', { type: 'renwu', url: '/partners/tasks/channel', title: '任务赚钱' })),
])

entries('earning', 40, [icon('试玩赚钱', 'joystick', taskWall, { remark: '领积分' })])
