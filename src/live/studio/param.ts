import type { Value } from '@/core'
import type { LiveGoods } from '../record'

/** The room of an anchor. What is on air already goes on with its goods. */
export interface StudioParam {
  aid: Value
  roomid: Value
  /** Where the camera's picture goes. */
  tuiurl: string
  groupid: string
  checkedGoods?: LiveGoods | ''
  goodsids?: Value[]
}
