import { pelDogoodsdetailsVux, platforms, type GoodsRecord, type ListPageState, type Value } from '@/core'
import { on } from '@/engine/page'

/** Goods that a user saved or looked at. */
export interface SavedGoods extends GoodsRecord {
  goods_id: Value
}

export const openSaved = (goods: SavedGoods) =>
  pelDogoodsdetailsVux(platforms[goods.shop_type ?? '']?.type ?? '', { ...goods }, goods.goods_id)

/** Keeps a list to what is saved, wherever the user saves goods and takes them back. */
export function useSaved(saved: ListPageState<SavedGoods>) {
  on('favoriteChange', ({ value, goodsId = '' }) => {
    const listed = saved.list.find(({ goods_id }) => String(goods_id) === String(goodsId))
    if (!saved.page || Boolean(listed) === Boolean(value)) return
    void (listed ? saved.remove(listed) : saved.restart())
  })
}

/** Ids travel with a mark after each. */
export const joined = (ids: string[]) => ids.map((id) => `${id}###`).join('')

/** The skeleton is drawn from them. */
export const samples: SavedGoods[] = Array.from({ length: 6 }, () => ({
  goods_id: '',
  title: '　'.repeat(14),
  discount_price: 0,
}))
