import { computed, ref, watch, type Ref } from 'vue'
import { askQuietly, type ListPageState, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** Posts on one subject. */
export interface Shelf {
  id: Value
  name: string
}

/**
 * The shelves of a category, which the endpoint names, and the posts of the chosen one. `fields` tells what these are asked
 * with. Without shelves they are asked for all the same, so that the list tells how it stands.
 */
export function useShelves<Kind extends Shelf, Post>(
  posts: ListPageState<Post>,
  endpoint: string,
  category: Plain,
  fields: (shelf: Kind | undefined) => Plain,
) {
  const shelves = ref([]) as Ref<Kind[]>
  const index = ref(0)
  const shelf = computed(() => shelves.value[index.value])
  const show = () => posts.restart(fields(shelf.value))

  void askQuietly<Kind[]>(endpoint, category).then((found) => {
    shelves.value = found ?? []
    return show()
  })
  watch(index, () => {
    scrollTo(0, 0)
    void show()
  })

  return { shelves, index, shelf, show }
}
