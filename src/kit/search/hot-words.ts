import { computed } from 'vue'
import { useResource, type Value } from '@/core'

/** Words that many people search for, for one kind of goods or in one shop. `load` fetches other words. */
export function useHotWords(type?: Value, storeId?: Value) {
  const tags = useResource<{ name: string }[]>('common/getHotTags', { type, storeId }, { once: true })
  return { words: computed(() => tags.data?.map(({ name }) => name) ?? []), load: tags.load }
}
