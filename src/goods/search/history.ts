import { parseJson, textStore } from '@/engine/page'

/* The words that were searched on this phone, by whomever, the newest first. */

const key = '__search__'
const mostWords = 20

export function searchHistory(): string[] {
  const words = parseJson<string[]>(textStore.get(key))
  return Array.isArray(words) ? words : []
}

/** Puts a word in front; it stands in the history once. */
export function saveSearch(word: string) {
  const others = searchHistory().filter((other) => other !== word)
  textStore.set(key, JSON.stringify([word, ...others].slice(0, mostWords)))
}

export const deleteSearch = () => textStore.remove(key)
