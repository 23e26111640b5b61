import { watch } from 'vue'
import { on } from '@/engine/page'

/** While something is open over the page, the back key closes it instead of the window. */
export function closeWithBackKey(isOpen: () => boolean, close: () => void) {
  watch(isOpen, (isOpen, _, onCleanup) => isOpen && onCleanup(on('keyback', close)), { immediate: true })
}
