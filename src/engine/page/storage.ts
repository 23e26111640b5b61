import { parseJson } from '../plain'

/** The storage that all pages share. It keeps JSON values. A missing key gives `undefined`. */
const mark = 'app:'

// The first access to the storage is slow. It happens here, before a page opens.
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
  /** Calls `look` when another page or another tab has changed the value. */
  watch(key: string, look: () => unknown) {
    addEventListener('storage', (event) => event.key === mark + key && look())
  },
  clear() {
    for (const key of Object.keys(localStorage)) if (key.startsWith(mark)) localStorage.removeItem(key)
  },
}

/** Texts that are kept after a logout, such as the search history. */
const textMark = 'text:'

export const textStore = {
  get: (key: string) => localStorage.getItem(textMark + key) ?? '',
  set: (key: string, text: string) => localStorage.setItem(textMark + key, text),
  remove: (key: string) => localStorage.removeItem(textMark + key),
}
