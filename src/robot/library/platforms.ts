import { openPage } from '@/core'

export interface Platform {
  id: string
  text: string
}

/** The library has a list for each of these. */
export const platforms: Platform[] = [
  { id: 'tb', text: '淘宝' },
  { id: 'jd', text: '京东' },
  { id: 'pdd', text: '拼多多' },
]

/** What has been sent may be looked at together. */
export const queuePlatforms: Platform[] = [{ id: '', text: '全部' }, ...platforms]

/** Lies over whatever window has the library. */
export const openSearch = () => openPage('robot/robot-circle-search', {}, { isPopup: true, reload: true })
