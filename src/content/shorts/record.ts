import type { Value } from '@/core'
import type { TaobaoGoods } from '../goods'

/** Goods with a short video. */
export interface ShortGoods extends TaobaoGoods {
  short_title?: string
  /** The first picture of the video. */
  first_frame?: string
  images?: string
  dy_video_url?: string
  like_count?: Value
  commission_rate?: Value
}

export const videoOf = (goods: ShortGoods) => goods.dy_video_url || goods.video || ''
export const coverOf = (goods: ShortGoods) => goods.first_frame || goods.images
