import type { Tag } from './anchor/presentation'
import type { LiveGoodsSelection } from './anchor/chosen-goods'
import type { Channel } from './home/channels'

declare module '@/engine/page' {
  interface Answers {
    'videolive/videolive-addgoods-win': LiveGoodsSelection
    'videolive/videolive-verifygoods': LiveGoodsSelection
    'videolive/videolive-cate': Tag
    /** Which category, by its place. */
    'videolive/live-cate-nave': number
  }
  interface Events {
    /** The picture of a broadcast has stopped, or is there again. */
    videoUrlError: undefined
    videoIsBack: undefined
    stopVideo: undefined
    addGiveLike: undefined
    videoliveStartPush: undefined
    videoliveStopPush: undefined
    videoliveAddgoods: LiveGoodsSelection
    yesvideolivedelete: undefined
    focusOnOperation: undefined
    editSuccess: undefined
    bgSwiper: { index: number; type: Channel }
  }
}
