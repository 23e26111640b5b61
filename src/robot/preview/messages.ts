import { nextTick, onBeforeUnmount, ref } from 'vue'
import { gliding } from '@/core'

const pause = 2000

const isAtEnd = () => {
  const { scrollHeight } = document.documentElement
  return scrollY + innerHeight >= scrollHeight - 1
}

/** How many messages of a chat have come. One follows the other; whoever has scrolled up reads in peace. */
export function useArrivals(total: number) {
  const arrived = ref(1)

  const timer = setInterval(async () => {
    if (arrived.value >= total) return clearInterval(timer)
    if (!isAtEnd()) return
    arrived.value++
    await nextTick()
    scrollTo({ top: document.documentElement.scrollHeight, behavior: gliding() })
  }, pause)
  onBeforeUnmount(() => clearInterval(timer))

  return arrived
}
