import type { Value } from '@/core'
import type { LiveGoodsSelection } from './anchor/chosen-goods'
import type { OwnKind, OwnRecord } from './anchor/own-records'
import type { Tag } from './anchor/presentation'
import type { Category } from './home/categories'
import type { Channel } from './home/channels'
import type { LibraryVideo } from './library/film'
import type { LiveGoods, LiveRecord } from './record'
import type { ShortVideoRecord } from './short-video'
import type { StudioParam } from './studio/param'

/** An anchor with the fields that lists have. */
interface Profile {
  avatar: string
  username: string
  fans_num?: Value
  /** 1: the user follows the anchor. */
  isatt?: Value
}

declare module '@/engine/page' {
  interface PageParams {
    'videolive/anchor-apply': { type?: Value }
    'videolive/apply-agreement': { content?: string; title?: string }
    'videolive/apply-merchant-live': { type?: Value }
    'videolive/apply-personage-live': None
    'videolive/apply-result': None
    'videolive/live-cate-nave': { cate?: Category[] }
    'videolive/live-details-frame': { list?: LiveRecord | ''; aid?: Value }
    /** A broadcast, or the id of its anchor. */
    'videolive/live-details-win': { item?: LiveRecord; aid?: Value }
    'videolive/live-goods-list': { list: LiveRecord; aid: Value }
    'videolive/report-live': { list?: LiveRecord; openType?: string; title?: string }
    'videolive/video-comment-alert': { item: ShortVideoRecord }
    /** The player reads the list of videos from the storage. `index` is the first one to show. */
    'videolive/video-details': { page?: number; index?: number; cid?: Value; aid?: Value }
    'videolive/video-index-live-frame': { type?: Value }
    'videolive/video-index-video-frame': { type?: Value }
    'videolive/video-index-win': { type?: string }
    'videolive/video-mycenter-frame': { aid: Value; currentIndex: string }
    'videolive/video-mycenter-win': { list?: Profile & { aid: Value }; aid?: Value; type?: string }
    'videolive/videolive-addgoods-frame': { index?: Value; checkList?: LiveGoods[] }
    /** `name` is the window to which the page returns after the choice. */
    'videolive/videolive-addgoods-win': Partial<LiveGoodsSelection> & { name: string }
    'videolive/videolive-addvideo': None
    'videolive/videolive-cate': { checkcid: Value; checkname: string }
    'videolive/videolive-explaingoods': { aid: Value }
    'videolive/videolive-livedetails': { goods_id: Value }
    'videolive/videolive-liveroom-frame': StudioParam
    'videolive/videolive-liveroom-win': StudioParam
    'videolive/videolive-mycenter': None
    /** The anchor's id, and the kind of list. Default: broadcasts. */
    'videolive/videolive-mylive': { aid?: Value; type?: OwnKind }
    'videolive/videolive-mylive-details': OwnRecord & { type: OwnKind }
    'videolive/videolive-release-video': Partial<LibraryVideo>
    'videolive/videolive-selectvideo': None
    'videolive/videolive-verifygoods': { list: LiveGoods[]; ids: Value[]; name: string }
  }
  interface Answers {
    'videolive/videolive-addgoods-win': LiveGoodsSelection
    'videolive/videolive-verifygoods': LiveGoodsSelection
    'videolive/videolive-cate': Tag
    /** The index of the chosen category. */
    'videolive/live-cate-nave': number
  }
  interface Events {
    /** `videoUrlError`: the picture of a broadcast has stopped. `videoIsBack`: it has returned. */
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
