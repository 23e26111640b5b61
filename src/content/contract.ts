import type { Value } from '@/core'
import type { ShortGoods } from './shorts/record'
import type { Stuff } from './stuff/stuff'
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
      /** What the opener has loaded, the video to begin with and the page that comes next there. */
      list?: ShortGoods[]
      index?: number
      page?: Value
      /** The category, for videos of the channel. */
      cid?: Value
      /** `douHuo`: the channel of short videos; anything else: goods with a video. */
      type?: string
    }
    'special/good-stuff-details': { data: Stuff }
    'special/good-stuff-frame': None
    'special/good-stuff-win': { title?: string }
    'special/talent-author': Partial<TalentArticle>
    'special/talent-detail': { id: Value }
    'special/talent-frame': { cateId?: Value }
    'special/talent-win': { title?: string }
  }
}
