import { openPage } from '@/core'

export interface Platform {
  id: string
  text: string
}

/** The platforms for which the selection library has posts. */
export const platforms: Platform[] = [
  { id: 'tb', text: '淘宝' },
  { id: 'jd', text: '京东' },
  { id: 'pdd', text: '拼多多' },
]

/** The platforms of the queue, which can also show the posts of all of them together. */
export const queuePlatforms: Platform[] = [{ id: '', text: '全部' }, ...platforms]

/** Opens the search over the current window. */
export const openSearch = () => openPage('robot/robot-circle-search', {}, { reload: true })
