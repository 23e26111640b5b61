import { onBeforeUnmount, onMounted, ref, watch, type ShallowRef } from 'vue'
import { engine, on } from '@/engine/page'
import type { ListPageState } from '@/core'

/**
 * Adds the next page to a list while the end of the list is in view. Listening to scrolling isn't enough: a page may
 * arrive while the user waits at the end, the first page may not fill the window, and a list may have stopped because
 * the connection was lost.
 */
export function useNextPages<T>(list: ListPageState<T>, end: Readonly<ShallowRef<Element | null>>) {
  const isEndInView = ref(false)
  const observer = new IntersectionObserver(([entry]) => (isEndInView.value = entry.isIntersecting), { root: document })
  onMounted(() => observer.observe(end.value!))
  onBeforeUnmount(() => observer.disconnect())
  on('online', () => isEndInView.value && list.page > 0 && list.more())

  /** New rows may have moved the end out of view before the observer reports it. */
  const isStillThere = () => end.value!.getBoundingClientRect().top < innerHeight
  watch(
    () => isEndInView.value && list.dataLock && list.dataNext.length > 0,
    (isWaitedFor) => isWaitedFor && isStillThere() && engine.device.facts.connectionType !== 'none' && list.more(),
    { flush: 'post' },
  )
}
