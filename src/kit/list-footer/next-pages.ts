import { onBeforeUnmount, onMounted, ref, watch, type ShallowRef } from 'vue'
import { engine, on } from '@/engine/page'
import type { ListPageState } from '@/core'

/**
 * Adds the next page to a list while the end of the list is in view. Listening to scrolling isn't enough: a page may
 * arrive while the user waits at the end, the first page may not fill the window, and the list may lie in a panel that
 * scrolls by itself.
 */
export function useNextPages<T>(list: ListPageState<T>, end: Readonly<ShallowRef<Element | null>>) {
  const isInView = ref(false)
  const observer = new IntersectionObserver(([entry]) => (isInView.value = entry.isIntersecting), { root: document })
  onMounted(() => observer.observe(end.value!))
  onBeforeUnmount(() => observer.disconnect())

  /** New rows may have moved the end out of view before the observer reports it. */
  const isStillThere = () => isInView.value && end.value!.getBoundingClientRect().top < innerHeight
  const goOn = () => isStillThere() && engine.device.facts.connectionType !== 'none' && list.more()
  on('online', goOn)
  watch([isInView, () => list.dataLock && list.dataNext.length > 0], goOn, { flush: 'post' })
}
