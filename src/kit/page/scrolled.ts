import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/**
 * Whether the page is scrolled by so many pixels or more: headers and bars that lie over pictures look different then.
 *
 *     const isSolid = useScrolledBy(() => 110)
 */
export function useScrolledBy(distance: () => number): Readonly<Ref<boolean>> {
  const isReached = ref(false)
  const follow = () => (isReached.value = scrollY >= distance())
  onMounted(() => addEventListener('scroll', follow, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', follow))
  return isReached
}
