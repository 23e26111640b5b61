import type { Value } from '@/core'
import type { LiveGoods } from '../record'

/** The parameters of the anchor's room. The last two are set when the anchor continues a broadcast. */
export interface StudioParam {
  aid: Value
  roomid: Value
  /** The address to which the phone sends the camera's picture. */
  tuiurl: string
  groupid: string
  checkedGoods?: LiveGoods | ''
  goodsids?: Value[]
}
