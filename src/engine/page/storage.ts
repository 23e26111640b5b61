import { parseJson } from '../plain'

/** The storage that all pages share. It keeps JSON values. A missing key gives `undefined`. */
const prefix = 'app:'

// The first access to the storage is slow. It happens here, before a page opens.
void localStorage.length

export const storage = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  get: <T = any>(key: string) => parseJson<T>(localStorage.getItem(prefix + key)),
  set(key: string, value: unknown) {
    if (value === undefined) return storage.remove(key)
    localStorage.setItem(prefix + key, JSON.stringify(value))
  },
  remove(key: string) {
    localStorage.removeItem(prefix + key)
  },
  /** Calls `onChange` when another page or another tab has changed the value. */
  watch(key: string, onChange: () => unknown) {
    addEventListener('storage', (event) => event.key === prefix + key && onChange())
  },
  clear() {
    for (const key of Object.keys(localStorage)) if (key.startsWith(prefix)) localStorage.removeItem(key)
  },
}

/** Texts that are kept after a logout, such as the search history. */
const textPrefix = 'text:'

export const textStore = {
  get: (key: string) => localStorage.getItem(textPrefix + key) ?? '',
  set: (key: string, text: string) => localStorage.setItem(textPrefix + key, text),
  remove: (key: string) => localStorage.removeItem(textPrefix + key),
}
