import { parseJson } from '../plain'

/**
 * The key-value store that all pages share. It holds JSON values; a key that isn't there reads as nothing.
 */
const mark = 'app:'

// A document's first look into the store takes its time: better now, before it is needed, than when a page opens.
void localStorage.length

export const storage = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  get: <T = any>(key: string) => parseJson<T>(localStorage.getItem(mark + key)),
  set(key: string, value: unknown) {
    if (value === undefined) return storage.remove(key)
    localStorage.setItem(mark + key, JSON.stringify(value))
  },
  remove(key: string) {
    localStorage.removeItem(mark + key)
  },
  /** Calls `look` whenever another page has changed the value, be it in another tab of the browser. */
  watch(key: string, look: () => unknown) {
    addEventListener('storage', (event) => event.key === mark + key && look())
  },
  clear() {
    for (const key of Object.keys(localStorage)) if (key.startsWith(mark)) localStorage.removeItem(key)
  },
}

/** The web view's own store: texts that outlive a logout, such as the search history. */
const textMark = 'text:'

export const textStore = {
  get: (key: string) => localStorage.getItem(textMark + key) ?? '',
  set: (key: string, text: string) => localStorage.setItem(textMark + key, text),
  remove: (key: string) => localStorage.removeItem(textMark + key),
}
