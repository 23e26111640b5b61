import { computed, ref, watch, watchEffect } from 'vue'
import { isAwaited, useResource, type ListPageState, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** A sub-category of share material. */
export interface SubCategory {
  id: Value
  name: string
}

/**
 * Loads the sub-categories of a category from `endpoint`, and the posts of the chosen one. `fields` gives the
 * parameters for the posts.
 */
export function useSubCategories<Kind extends SubCategory, Post>(
  posts: ListPageState<Post>,
  endpoint: string,
  category: Plain,
  fields: (subCategory: Kind) => Plain,
) {
  const resource = useResource<Kind[]>(endpoint, category, { once: true, onData: (_, before) => before ?? show() })
  const subCategories = computed(() => resource.data ?? [])
  const index = ref(0)
  const subCategory = computed<Kind | undefined>(() => subCategories.value[index.value])

  const show = async () => subCategory.value && posts.restart(fields(subCategory.value))
  const load = () => Promise.all([resource.load(), show()])

  // Without sub-categories there are no posts. The list of posts then shows why there are no sub-categories.
  watchEffect(() => {
    if (resource.data || isAwaited(resource)) return
    Object.assign(posts, { list: [], isSettled: true })
    Object.assign(posts.datastate, resource.footer)
  })

  watch(index, show)

  return { subCategories, index, subCategory, show, load }
}
