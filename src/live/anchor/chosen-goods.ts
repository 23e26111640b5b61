import { reactive, ref } from 'vue'
import { choose, stored, type Value } from '@/core'
import { H, lastNews, on, paramOf, winName } from '@/engine/page'
import type { LiveGoods } from '../record'

/** What an anchor sells in a broadcast or a video: the goods, and their ids, in the order in which they are shown. */
export interface LiveGoodsSelection {
  goodsids: Value[]
  checkList: LiveGoods[]
}

/** Lets the anchor choose goods, beginning with those chosen before. Nothing comes when they leave it at that. */
export const chooseGoods = ({ goodsids, checkList }: Partial<LiveGoodsSelection>, name = 'add-goods') =>
  choose('videolive/videolive-addgoods-win', { goodsids, checkList, name: winName }, { name, animation: 'from_bottom' })

/** Shop anchors sell what their own shop has. A merchant may well be a personal anchor, who sells what is promoted. */
export const isShopAnchor = () => Number(stored('anchor_type')) === 2

const isSame = (one: LiveGoods) => (other: LiveGoods) => String(one.goods_id) === String(other.goods_id)

/**
 * The goods that are chosen so far. The picker's window, its lists and the page where they are put in order have a copy
 * each, and tell each other what they change.
 */
export function useChosenGoods(
  before = paramOf('videolive/videolive-addgoods-win', 'videolive/videolive-addgoods-frame').checkList ?? [],
) {
  const goods = ref(lastNews('videoliveAddgoods')?.checkList ?? before)
  on('videoliveAddgoods', ({ checkList }) => (goods.value = checkList))

  const selection = (): LiveGoodsSelection => ({
    goodsids: goods.value.map(({ goods_id }) => goods_id),
    checkList: goods.value,
  })

  function change(chosen: LiveGoods[]) {
    goods.value = chosen
    H.sendEvent('videoliveAddgoods', selection())
  }

  /** 1 for the first of them, 0 for goods that aren't chosen. */
  const placeOf = (one: LiveGoods) => goods.value.findIndex(isSame(one)) + 1

  function toggle(one: LiveGoods) {
    const others = goods.value.filter((other) => !isSame(one)(other))
    change(others.length < goods.value.length ? others : [...others, one])
  }

  return reactive({ goods, selection, change, placeOf, toggle })
}
