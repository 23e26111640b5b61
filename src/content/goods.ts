import { pelDogoodsdetailsVux, type GoodsRecord, type Value } from '@/core'
import { shareGoods } from '@/goods'

/** Goods of Taobao that come with something to watch or to read. */
export interface TaobaoGoods extends GoodsRecord {
  goods_id: Value
  intro?: string
  video?: string
}

export const openGoods = (goods: TaobaoGoods) => pelDogoodsdetailsVux('tb', { ...goods }, goods.goods_id)

/** Opens the page on which the goods are shared to earn, for those who may. */
export const shareToEarn = (goods: TaobaoGoods) =>
  shareGoods({ card: { ...goods, type: 'tb', id: goods.goods_id }, goods, commission: goods.commission ?? 0 })
