import { ref, watch, type WatchSource } from 'vue'
import { uid } from '@/core'
import { storage, type Plain } from '@/engine/page'

const key = 'merchantGoodsDraft'

interface Draft {
  /** Whose it is, and of which goods. */
  of: string
  content: Plain
}

/**
 * Keeps what somebody has typed into a long form until it is saved: a call, a wrong tap or an empty battery costs nothing.
 * There is one at a time.
 */
export function useDraft<T extends object>(name: string, content: WatchSource<T>, put: (content: T) => void) {
  const of = `${uid()} ${name}`
  const isRestored = ref(false)
  let stop: (() => void) | undefined

  /** Puts back what was typed last time, and watches from now on. */
  function start() {
    const draft = storage.get<Draft>(key)
    if (draft?.of === of) {
      put(draft.content as T)
      isRestored.value = true
    }
    stop = watch(content, (now) => storage.set(key, { of, content: now }), { deep: true })
  }

  function forget() {
    stop?.()
    storage.remove(key)
    isRestored.value = false
  }

  return { isRestored, start, forget }
}
