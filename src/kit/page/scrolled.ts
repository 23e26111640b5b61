import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/**
 * Whether the page is scrolled by `distance` pixels or more. Headers over pictures change their look then.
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
