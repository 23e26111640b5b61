import type { Value } from '@/core'
import type { LiveRecord } from '../record'

/** Something that anchors can learn from the operator. */
export interface AnchorLesson {
  id: Value
  /** Its category. */
  cid: Value
  title: string
  img: string
  is_video: Value
  videoPlayer?: string
}

/** An anchor with their room, as they see it themselves. */
export interface AnchorCentreRecord {
  /** The anchor's id. */
  id: Value
  roomID: Value
  /** Where the picture of the room goes. */
  tuiurl: string
  groupid: string
  fans_num?: Value
  /** What sales from broadcasts and videos bring: today, yesterday, last month and in all. */
  today?: Value
  yesterday?: Value
  last_month?: Value
  total_com?: Value
  notice?: string
  /** The broadcast that hasn't been ended. */
  anchor?: LiveRecord | ''
  new?: AnchorLesson[]
  Plat?: AnchorLesson[]
}
