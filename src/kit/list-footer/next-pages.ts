import { onBeforeUnmount, onMounted, ref, watch, type ShallowRef } from 'vue'
import { engine } from '@/engine/page'
import type { ListPageState } from '@/core'

/**
 * Shows the next page while the end of the list is in view. A page may arrive while the user waits there, or a first page
 * may not fill the window: neither scrolls.
 */
export function useNextPages<T>(list: ListPageState<T>, end: Readonly<ShallowRef<Element | null>>) {
  const isEndInView = ref(false)
  const observer = new IntersectionObserver(([entry]) => (isEndInView.value = entry.isIntersecting), { root: document })
  onMounted(() => observer.observe(end.value!))
  onBeforeUnmount(() => observer.disconnect())

  watch(
    () => isEndInView.value && list.dataLock && list.dataNext.length > 0,
    (isWaitedFor) => isWaitedFor && engine.device.facts.connectionType !== 'none' && list.more(),
  )
}
