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

/** Sample records for the skeleton. */
const sample: CategoryGroup[] = Array.from({ length: 6 }, () => ({
  name: '　　　　',
  child: Array.from({ length: 6 }, (_, id) => ({ id, name: '　　', app_icon: '' })),
}))

const isValid = (groups: unknown) => Array.isArray(groups) && groups.every((group) => Array.isArray(group?.child))

/** The categories of a platform, of the mall (`mall`) or of the local shops (`o2o`). */
export function useCategories(type: string) {
  const resource = useResource<CategoryGroup[]>(
    'goods_cate/cateAll',
    { type },
    { once: true, read: ({ data }) => (isValid(data) && data.length ? data : undefined) },
  )
  const isSettled = computed(() => !isAwaited(resource))
  return reactive({
    list: computed(() => resource.data ?? sample),
    isSettled,
    /** The state for `<ListFooter>` when there are no categories. `undefined` otherwise. */
    fault: computed(() =>
      resource.data || !isSettled.value ? undefined : { ...resource.footer, nodataTitle: '暂无分类' },
    ),
  })
}
