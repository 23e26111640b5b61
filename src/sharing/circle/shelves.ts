import { computed, ref, watch, watchEffect } from 'vue'
import { isAwaited, useResource, type ListPageState, type Value } from '@/core'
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
  const known = useResource<Kind[]>(endpoint, category, { once: true, onLook: (_, before) => before ?? show() })
  const shelves = computed(() => known.data ?? [])
  const index = ref(0)
  const shelf = computed<Kind | undefined>(() => shelves.value[index.value])
  /** The posts of the shelf before are still there. */
  const isTurning = ref(false)

  const show = async () => shelf.value && posts.restart(fields(shelf.value))
  const load = () => Promise.all([known.load(), show()])

  // Without shelves the posts stand as these do.
  watchEffect(() => {
    if (known.data || isAwaited(known)) return
    Object.assign(posts, { list: [], isSettled: true })
    Object.assign(posts.datastate, known.footer)
  })

  watch(index, async (turnedTo) => {
    scrollTo(0, 0)
    isTurning.value = true
    await show()
    if (turnedTo === index.value) isTurning.value = false
  })

  return { shelves, index, shelf, isTurning, show, load }
}
