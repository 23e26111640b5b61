import { reactive, ref } from 'vue'
import { choose, stored, type Value } from '@/core'
import { H, lastNews, on, paramOf, winName } from '@/engine/page'
import type { LiveGoods } from '../record'

/** The goods that an anchor sells in a broadcast or a video, and their ids, in the order in which they are shown. */
export interface LiveGoodsSelection {
  goodsids: Value[]
  checkList: LiveGoods[]
}

/**
 * Lets the anchor choose goods. The goods that were chosen before are ticked. Gives `undefined` when the anchor
 * cancels.
 */
export const chooseGoods = ({ goodsids, checkList }: Partial<LiveGoodsSelection>, name = 'add-goods') =>
  choose('videolive/videolive-addgoods-win', { goodsids, checkList, name: winName }, { name, animation: 'from_bottom' })

/**
 * Whether the anchor is a shop. Shops sell their own goods, other anchors sell promoted goods. A merchant can also be
 * an anchor as a person.
 */
export const isShopAnchor = () => Number(stored('anchor_type')) === 2

const isSame = (item: LiveGoods) => (other: LiveGoods) => String(item.goods_id) === String(other.goods_id)

/**
 * The goods that are chosen so far. The window for choosing, its lists and the window for ordering have a copy each. An
 * event tells the others of each change.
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

  /** The position of the goods, from 1 on. 0 if they aren't chosen. */
  const positionOf = (item: LiveGoods) => goods.value.findIndex(isSame(item)) + 1

  function toggle(item: LiveGoods) {
    const others = goods.value.filter((other) => !isSame(item)(other))
    change(others.length < goods.value.length ? others : [...others, item])
  }

  return reactive({ goods, selection, change, positionOf, toggle })
}
