import { computed } from 'vue'
import { useThing, type Value } from '@/core'

/** What many search for at the moment, of one kind of goods or in one shop. `load` gives other words. */
export function useHotWords(type?: Value, storeId?: Value) {
  const tags = useThing<{ name: string }[]>('common/getHotTags', { type, storeId }, { once: true })
  return { words: computed(() => tags.thing?.map(({ name }) => name) ?? []), load: tags.load }
}
