import { computed, reactive, ref } from 'vue'
import { on, storage } from '@/engine/page'
import { stored, type Value } from '@/core'
import { usePresentation } from '../anchor/presentation'

/**
 * The data of a broadcast that the anchor prepares. `former` has the ids of the goods if the anchor continues a
 * broadcast.
 */
export function usePlan(former: Value[]) {
  const title = ref('欢迎大家来我的直播间')
  const { img, tag, goods, ...choices } = usePresentation(former)

  if (!stored('cityName')) storage.set('cityName', '北京')
  const city = ref(stored('cityName'))
  on('city', (chosen) => (city.value = chosen))

  /** The message about the first missing field. Empty if the broadcast can begin. */
  const missing = computed(() => {
    if (!img.value) return '请选择封面图'
    if (tag.value.id === '') return '请选择直播标签'
    if (!title.value.trim()) return '请填写直播标题'
    return goods.value.goodsids.length ? '' : '请选择直播商品'
  })

  return reactive({ title, img, tag, goods, ...choices, city, missing })
}
