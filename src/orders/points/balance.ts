import { computed } from 'vue'
import { useResource, type Value } from '@/core'

/** The user's points. They are earned and spent elsewhere. */
export function useBalance() {
  const known = useResource<{ score: Value }>('score_goods/index')
  return computed(() => known.data?.score)
}
