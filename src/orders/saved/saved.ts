import { pelDogoodsdetailsVux, platforms, type GoodsRecord, type ListPageState, type Value } from '@/core'
import { on } from '@/engine/page'

/** Goods that the user has saved or looked at. */
export interface SavedGoods extends GoodsRecord {
  goods_id: Value
}

export const openSaved = (goods: SavedGoods) =>
  pelDogoodsdetailsVux(platforms[goods.shop_type ?? '']?.type ?? '', { ...goods }, goods.goods_id)

/** Removes goods from a list of saved goods when the user no longer saves them, on any page. */
export function useSaved(saved: ListPageState<SavedGoods>) {
  on('favoriteChange', ({ value, goodsId }) => {
    const listed = saved.list.find(({ goods_id }) => String(goods_id) === String(goodsId))
    if (listed && !value) void saved.remove(listed)
  })
}

/** The ids as one text for the server, with "###" after each. */
export const joined = (ids: string[]) => ids.map((id) => `${id}###`).join('')

/** The skeleton of a list is drawn from these. */
export const samples: SavedGoods[] = Array.from({ length: 6 }, () => ({
  goods_id: '',
  title: '　'.repeat(14),
  discount_price: 0,
}))
