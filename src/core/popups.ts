import type { Route } from './open'

/** The popups that lie in other folders than `layer`. */
const popups: ReadonlySet<string> = new Set<Route>([
  'mall/mall-goods-attr',
  'mall/mall-goods-coupon',
  'mall/mall-shop-coupon',
  'mall-user/goods-sort',
  'mall-user/postage-template',
  'marketing/time-money-record',
  'my-store/add-mystore-frame',
  'my-store/mystore-share',
  'rebate/rebateorder-shaixuan',
  'robot/robot-circle-group',
  'robot/robot-circle-search',
  'robot/robot-circle-shopcar',
  'user/order-screening',
  'videolive/live-cate-nave',
  'videolive/live-goods-list',
  'videolive/video-comment-alert',
  'videolive/videolive-explaingoods',
  'videolive/videolive-livedetails',
  'videolive/videolive-liveroom-frame',
  'vipcard/vipcard-popup',
])

const window: Route = 'layer/home-login'

/** Whether a page lies over the window that opens it. All others are windows of their own. */
export const isPopup = (route: string) => popups.has(route) || (route.startsWith('layer/') && route !== window)
