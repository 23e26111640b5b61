import { openForUser, openPage, type Value } from '@/core'
import { storage } from '@/engine/page'
import type { ShortVideoRecord } from '../short-video'

/** Opens an anchor's live room. The room itself loads what is on air. */
export const openRoom = (aid: Value) => openForUser('videolive/live-details-win', { aid }, { name: 'live-details-win' })

/** The list in which the user has found a video. The player loads further videos of this list. */
export interface VideoSource {
  /** The last page that the list has loaded. */
  page: number
  cid?: Value
  /** The anchor, if the list has only their videos. */
  aid?: Value
}

/** Opens the player with the videos of a list, beginning at `index`. */
export function openVideos(videos: ShortVideoRecord[], index: number, { page, cid = 0, aid = '' }: VideoSource) {
  storage.set('allVideoList', videos)
  openPage('videolive/video-details', { page, index, cid, aid }, { swipeBack: false, reload: true })
}
