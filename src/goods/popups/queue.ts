import { paramOf, winName } from '@/engine/page'

/** Whether this popup belongs to the home page's queue, which shows one popup at a time. */
export const isQueued = () =>
  winName === 'root' && paramOf('layer/coupons-search', 'layer/tao-bao-keys').frameName === 'home'
