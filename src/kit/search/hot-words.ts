import { computed } from 'vue'
import { useResource, type Value } from '@/core'

/** What many search for at the moment, of one kind of goods or in one shop. `load` gives other words. */
export function useHotWords(type?: Value, storeId?: Value) {
  const tags = useResource<{ name: string }[]>('common/getHotTags', { type, storeId }, { once: true })
  return { words: computed(() => tags.data?.map(({ name }) => name) ?? []), load: tags.load }
}
