import { nextTick, onBeforeUnmount, ref } from 'vue'
import { gliding } from '@/core'

const period = 2000

/** Some pixels are lost where a page is scaled. */
const isAtBottom = () => scrollY + innerHeight >= document.documentElement.scrollHeight - 2

/**
 * Lets messages come one after the other, as in a talk, and follows them down the page. While the user reads further up,
 * no more than one comes.
 */
export function useReveal(count: number) {
  const shown = ref(1)
  let isHeld = false

  async function next() {
    if (shown.value >= count) return
    const follows = isAtBottom()
    if (!follows && isHeld) return
    isHeld = !follows
    shown.value++
    await nextTick()
    if (follows) scrollTo({ top: document.documentElement.scrollHeight, behavior: gliding() })
  }

  const coming = setInterval(() => void next(), period)
  onBeforeUnmount(() => clearInterval(coming))
  return shown
}
