import type { Value } from '@/core'
import type { LiveRecord } from '../record'

/** A lesson of the operator for anchors. */
export interface AnchorLesson {
  id: Value
  /** The category of the lesson. */
  cid: Value
  title: string
  img: string
  is_video: Value
  videoPlayer?: string
}

/** An anchor's own data, with that of their live room. */
export interface AnchorCentreRecord {
  /** The anchor's id. */
  id: Value
  roomID: Value
  /** The address to which the phone sends the camera's picture. */
  tuiurl: string
  groupid: string
  fans_num?: Value
  /** The commission from broadcasts and videos today. */
  today?: Value
  yesterday?: Value
  last_month?: Value
  /** The commission in total. */
  total_com?: Value
  notice?: string
  /** The broadcast that the anchor hasn't ended yet. An empty text if there is none. */
  anchor?: LiveRecord | ''
  new?: AnchorLesson[]
  Plat?: AnchorLesson[]
}
