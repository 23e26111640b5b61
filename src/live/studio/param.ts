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

/** What a broadcast or a short video is about. Nothing is chosen while the id is empty. */
export interface Tag {
  id: Value
  name: string
}

declare module '@/core/open' {
  interface PageParams {
    'videolive/videolive-liveroom-win': StudioParam
    'videolive/videolive-liveroom-frame': StudioParam
    'videolive/videolive-cate': { checkcid: Value; checkname: string }
    'videolive/videolive-explaingoods': { aid: Value }
  }
}
