import { computed } from 'vue'
import { useThing, type Value } from '@/core'

/** The user's points. They are earned and spent elsewhere. */
export function useBalance() {
  const known = useThing<{ score: Value }>('score_goods/index')
  return computed(() => known.thing?.score)
}
