import { pelDogoodsdetailsVux, platforms, type GoodsRecord, type Value } from '@/core'

/** Goods that a user saved or looked at. */
export interface SavedGoods extends GoodsRecord {
  goods_id: Value
}

export const openSaved = (goods: SavedGoods) =>
  pelDogoodsdetailsVux(platforms[goods.shop_type ?? '']?.type ?? '', { ...goods }, goods.goods_id)

/** Ids travel with a mark after each. */
export const joined = (ids: string[]) => ids.map((id) => `${id}###`).join('')

/** The skeleton is drawn from them. */
export const samples: SavedGoods[] = Array.from({ length: 6 }, () => ({
  goods_id: '',
  title: '　'.repeat(14),
  discount_price: 0,
}))
