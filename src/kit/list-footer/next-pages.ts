import { onBeforeUnmount, onMounted, ref, watch, type ShallowRef } from 'vue'
import { engine, on } from '@/engine/page'
import type { ListPageState } from '@/core'

/**
 * Shows the next page while the end of the list is in view. A page may arrive while the user waits there, or a first page
 * may not fill the window: neither scrolls. Nor does a list that stopped at its end for want of a connection.
 */
export function useNextPages<T>(list: ListPageState<T>, end: Readonly<ShallowRef<Element | null>>) {
  const isEndInView = ref(false)
  const observer = new IntersectionObserver(([entry]) => (isEndInView.value = entry.isIntersecting), { root: document })
  onMounted(() => observer.observe(end.value!))
  onBeforeUnmount(() => observer.disconnect())
  on('online', () => isEndInView.value && list.page > 0 && list.more())

  /** New rows have pushed it down before the observer says so. */
  const isStillThere = () => end.value!.getBoundingClientRect().top < innerHeight
  watch(
    () => isEndInView.value && list.dataLock && list.dataNext.length > 0,
    (isWaitedFor) => isWaitedFor && isStillThere() && engine.device.facts.connectionType !== 'none' && list.more(),
    { flush: 'post' },
  )
}
