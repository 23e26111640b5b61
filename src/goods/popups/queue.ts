import { pageParam, winName } from '@/engine/page'

/** Whether this popup waited in the home page's queue, which shows one at a time. */
export const isQueued = () => winName === 'root' && pageParam.frameName === 'home'
