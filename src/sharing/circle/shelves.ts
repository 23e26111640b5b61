import { computed, ref, watch, type Ref } from 'vue'
import { askQuietly, type DataState, type ListPageState, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** Posts on one subject. */
export interface Shelf {
  id: Value
  name: string
}

/**
 * The shelves of a category, which the endpoint names, and the posts of the chosen one. `fields` tells what these are asked
 * with.
 */
export function useShelves<Kind extends Shelf, Post>(
  posts: ListPageState<Post>,
  endpoint: string,
  category: Plain,
  fields: (shelf: Kind) => Plain,
) {
  const shelves = ref([]) as Ref<Kind[]>
  const index = ref(0)
  const shelf = computed<Kind | undefined>(() => shelves.value[index.value])
  /** The posts of the shelf before are still there. */
  const isTurning = ref(false)

  const show = async () => shelf.value && posts.restart(fields(shelf.value))

  function standEmpty(state: Partial<DataState>) {
    Object.assign(posts, { list: [], isSettled: true })
    Object.assign(posts.datastate, state)
  }

  async function load() {
    const found = await askQuietly<Kind[]>(endpoint, category)
    shelves.value = found ?? shelves.value
    if (shelf.value) await show()
    else standEmpty(found ? { nodata: true } : { network: false })
  }

  watch(index, async (turnedTo) => {
    scrollTo(0, 0)
    isTurning.value = true
    await show()
    if (turnedTo === index.value) isTurning.value = false
  })

  void load()
  return { shelves, index, shelf, isTurning, show, load }
}
