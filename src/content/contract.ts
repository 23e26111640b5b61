import type { Value } from '@/core'
import type { ShortGoods } from './shorts/record'
import type { GoodStuff } from './stuff/stuff'
import type { TalentArticle } from './talent/talent'

declare module '@/engine/page' {
  interface PageParams {
    'activity/business-school': None
    'activity/business-school-cate': { id: Value; name?: string }
    'activity/school-detial': { id: Value; title?: string }
    'activity/video-player': { videoPlayer?: string; title?: string; img?: string; id?: Value }
    'goods/square': { openType?: string; title?: string }
    'goods/square-bask-single': { openType?: string; title?: string; orderid?: Value }
    'goods/square-comments': { id: Value; openType?: string; title?: string }
    'goods/square-release': { id: Value }
    'marketing/buy-video': { title?: string }
    'special/dou-detail': {
      /** The videos that the opening page has loaded. */
      list?: ShortGoods[]
      /** The index of the video to show first. */
      index?: number
      /** The number of the next page. */
      page?: Value
      /** The category, for type `douHuo`. */
      cid?: Value
      /** `douHuo`: short videos of the video channel. Any other value: goods that have a video. */
      type?: string
    }
    'special/good-stuff-details': { data: GoodStuff }
    'special/good-stuff-frame': None
    'special/good-stuff-win': { title?: string }
    'special/talent-author': Partial<TalentArticle>
    'special/talent-detail': { id: Value }
    'special/talent-frame': { cateId?: Value }
    'special/talent-win': { title?: string }
  }
}
