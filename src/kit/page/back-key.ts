import { watch } from 'vue'
import { on } from '@/engine/page'

/** While something lies open over a page, the back key closes that instead of the window. */
export function closeWithBackKey(isOpen: () => boolean, close: () => void) {
  watch(isOpen, (isOpen, _, onCleanup) => isOpen && onCleanup(on('keyback', close)), { immediate: true })
}
