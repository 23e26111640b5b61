import { computed } from 'vue'
import { useResource, type Value } from '@/core'

/** The user's points; `undefined` until they are loaded. */
export function useBalance() {
  const shop = useResource<{ score: Value }>('score_goods/index')
  return computed(() => shop.data?.score)
}
