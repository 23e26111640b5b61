import { pelDogoodsdetailsVux, type GoodsRecord, type Value } from '@/core'
import { shareGoods } from '@/goods'

/** Taobao goods that come with a video or a text. */
export interface TaobaoGoods extends GoodsRecord {
  goods_id: Value
  intro?: string
  video?: string
}

export const openGoods = (goods: TaobaoGoods) => pelDogoodsdetailsVux('tb', { ...goods }, goods.goods_id)

/** Opens the page on which the user shares the goods to earn. Asks for the login and Taobao's authorisation first. */
export const shareToEarn = (goods: TaobaoGoods) =>
  shareGoods({ card: { ...goods, type: 'tb', id: goods.goods_id }, goods, commission: goods.commission ?? 0 })
