import { ref } from 'vue'
import { choose, type Value } from '@/core'
import { usePicture } from '@/kit'
import { chooseGoods, type LiveGoodsSelection } from './chosen-goods'

/** The subject of a broadcast or a short video. An empty id means that none is chosen. */
export interface Tag {
  id: Value
  name: string
}

/**
 * The choices that a broadcast and a short video have in common: the cover, the tag and the goods. `former` has the ids
 * of goods that were chosen before.
 */
export function usePresentation(former: Value[] = []) {
  const img = ref('')
  const cover = usePicture('img', (address) => Boolean((img.value = address)), { ratio: 3 / 4, inWindow: true })

  const tag = ref<Tag>({ id: '', name: '' })
  async function chooseTag() {
    const { id: checkcid, name: checkname } = tag.value
    tag.value = (await choose('videolive/videolive-cate', { checkcid, checkname })) ?? tag.value
  }

  const goods = ref<LiveGoodsSelection>({ goodsids: former, checkList: [] })
  const addGoods = async () => void (goods.value = (await chooseGoods(goods.value)) ?? goods.value)

  return { img, cover, tag, chooseTag, goods, addGoods }
}
