import { reactive } from 'vue'
import { H, parseJson, textStore } from '@/engine/page'

const mostWords = 20

function kept(key: string): string[] {
  const words = parseJson<string[]>(textStore.get(key))
  return Array.isArray(words) ? words : []
}

/**
 * The words that were searched on this phone, by any user. Each is listed once, the newest first. `<SearchHistory>`
 * draws them.
 *
 *     const history = useSearchHistory('__search__')
 */
export function useSearchHistory(key: string) {
  const history = reactive({
    words: kept(key),

    /** Adds a word to the front. The stored words are read again, as other pages may have added some. */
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
