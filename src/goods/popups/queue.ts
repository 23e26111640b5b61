import { paramOf, winName } from '@/engine/page'

/** Whether this popup waited in the home page's queue, which shows one at a time. */
export const isQueued = () =>
  winName === 'root' && paramOf('layer/coupons-search', 'layer/tao-bao-keys').frameName === 'home'
