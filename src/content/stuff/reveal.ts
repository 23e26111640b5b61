import { nextTick, onBeforeUnmount, ref } from 'vue'
import { scrollBehavior } from '@/core'

const period = 2000

/** A scaled page may end one or two pixels early. */
const isAtBottom = () => scrollY + innerHeight >= document.documentElement.scrollHeight - 2

/**
 * Shows messages one after the other, as in a chat, and scrolls down with them. While the user has scrolled up, only
 * one more message appears.
 */
export function useReveal(count: number) {
  const shown = ref(1)
  let isHeld = false

  async function showNext() {
    if (shown.value >= count) return
    const wasAtBottom = isAtBottom()
    if (!wasAtBottom && isHeld) return
    isHeld = !wasAtBottom
    shown.value++
    await nextTick()
    if (wasAtBottom) scrollTo({ top: document.documentElement.scrollHeight, behavior: scrollBehavior() })
  }

  const timer = setInterval(() => void showNext(), period)
  onBeforeUnmount(() => clearInterval(timer))
  return shown
}
