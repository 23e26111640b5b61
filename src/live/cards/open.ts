import { openForUser, type Value } from '@/core'
import { storage } from '@/engine/page'
import type { ShortVideoRecord } from '../short-video'

/** Goes into the room of an anchor, which finds out itself what is on air. */
export const openRoom = (aid: Value) => openForUser('videolive/live-details-win', { aid }, { name: 'live-details-win' })

/** The list in which somebody has found a video: the player goes on with it. */
export interface VideoSource {
  /** The last page that the list has asked for. */
  page: number
  cid?: Value
  /** The anchor whose videos it has. */
  aid?: Value
}

/** Plays the videos of a list, from one of them on. */
export async function openVideos(videos: ShortVideoRecord[], index: number, { page, cid = 0, aid = '' }: VideoSource) {
  storage.set('allVideoList', videos)
  await openForUser('videolive/video-details', { page, index, cid, aid }, { swipeBack: false })
}
