import { ref, watch, type WatchSource } from 'vue'
import { uid } from '@/core'
import { storage, type Plain } from '@/engine/page'

const key = 'merchantGoodsDraft'

interface Draft {
  /** The user and the name of the form. */
  of: string
  content: Plain
}

/**
 * Stores what the user types into a long form until it is saved, so that it isn't lost if the app is closed. Only one
 * draft is stored at a time. `put` writes a stored draft into the form.
 */
export function useDraft<T extends object>(name: string, content: WatchSource<T>, put: (content: T) => void) {
  const of = `${uid()} ${name}`
  const isRestored = ref(false)
  let stop: (() => void) | undefined

  /** Restores the draft of this form if there is one, and stores all changes from now on. */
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
