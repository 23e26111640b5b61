import { reactive } from 'vue'
import { H, parseJson, textStore } from '@/engine/page'

const mostWords = 20

function kept(key: string): string[] {
  const words = parseJson<string[]>(textStore.get(key))
  return Array.isArray(words) ? words : []
}

/**
 * What was searched on this phone, by whomever: each word once, the newest first. `<SearchHistory>` draws it.
 *
 *     const history = useSearchHistory('__search__')
 */
export function useSearchHistory(key: string) {
  const history = reactive({
    words: kept(key),

    /** Puts a word in front, as it was typed or chosen. Other pages may have added some since this one looked. */
    save(word: string) {
      if (!word.trim()) return
      const others = kept(key).filter((other) => other !== word)
      history.words = [word, ...others].slice(0, mostWords)
      textStore.set(key, JSON.stringify(history.words))
    },

    clear() {
      textStore.remove(key)
      history.words = []
      H.toast('搜索记录已清空', 'bottom')
    },
  })
  return history
}

export type SearchHistory = ReturnType<typeof useSearchHistory>
