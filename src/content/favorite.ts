import { ref } from 'vue'
import { on } from '@/engine/page'
import { pelDogetFavoriteVux, pelDosetFavoriteVux } from '@/goods'
import type { TaobaoGoods } from './goods'

/** Whether the goods are a favourite of the user, as 1 or 0, and functions to load and to change that. */
export function useFavorite(goods: TaobaoGoods) {
  const isFavorite = ref(0)
  const fields = () => ({ goodsId: goods.goods_id, type: goods.shop_type ?? '', isFavorite: isFavorite.value })

  async function readFavorite() {
    isFavorite.value = Number((await pelDogetFavoriteVux(fields())) === 1)
  }

  const setFavorite = () => pelDosetFavoriteVux(fields())

  on('favoriteChange', ({ value, goodsId }) => {
    if (goodsId === String(goods.goods_id)) isFavorite.value = value
  })

  return { isFavorite, readFavorite, setFavorite }
}
