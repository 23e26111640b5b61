import { computed, reactive } from 'vue'
import { isAwaited, useResource, type Value } from '@/core'

export interface Category {
  id: Value
  name: string
  app_icon: string
}

export interface CategoryGroup {
  name: string
  child: Category[]
}

/** What the skeleton is drawn from. */
const sample: CategoryGroup[] = Array.from({ length: 6 }, () => ({
  name: '　　　　',
  child: Array.from({ length: 6 }, (_, id) => ({ id, name: '　　', app_icon: '' })),
}))

const isWhole = (groups: unknown) => Array.isArray(groups) && groups.every((group) => Array.isArray(group?.child))

/** The categories of a platform, of the mall (`mall`) or of the local shops (`o2o`). */
export function useCategories(type: string) {
  const known = useResource<CategoryGroup[]>(
    'goods_cate/cateAll',
    { type },
    { once: true, read: ({ data }) => (isWhole(data) && data.length ? data : undefined) },
  )
  const isSettled = computed(() => !isAwaited(known))
  return reactive({
    list: computed(() => known.data ?? sample),
    isSettled,
    /** Tells why there are none. */
    fault: computed(() => (known.data || !isSettled.value ? undefined : { ...known.footer, nodataTitle: '暂无分类' })),
  })
}
