import { ref } from 'vue'
import { choose, type Value } from '@/core'
import { usePicture } from '@/kit'
import { chooseGoods, type LiveGoodsSelection } from './chosen-goods'

/** What a broadcast or a short video is about. Nothing is chosen while the id is empty. */
export interface Tag {
  id: Value
  name: string
}

/** What anchors choose for a broadcast as for a short video: its cover, its tag and its goods. */
export function usePresentation(former: Value[] = []) {
  const img = ref('')
  const cover = usePicture('img', (address) => Boolean((img.value = address)), { ratio: 1, inWindow: true })

  const tag = ref<Tag>({ id: '', name: '' })
  async function chooseTag() {
    const { id: checkcid, name: checkname } = tag.value
    tag.value = (await choose('videolive/videolive-cate', { checkcid, checkname })) ?? tag.value
  }

  const goods = ref<LiveGoodsSelection>({ goodsids: former, checkList: [] })
  const addGoods = async () => void (goods.value = (await chooseGoods(goods.value)) ?? goods.value)

  return { img, cover, tag, chooseTag, goods, addGoods }
}
