import { pelDogoodsdetailsVux, type Value } from '@/core'
import type { LiveGoods } from '../record'

/** Opens goods from a live room or a video. A purchase then counts for the anchor, and for the broadcast or the video. */
export const openSold = (goods: LiveGoods, from: { aid: Value; sessionId?: Value; videoId?: Value }) =>
  pelDogoodsdetailsVux('zy', { ...goods, ...from }, goods.goods_id)
