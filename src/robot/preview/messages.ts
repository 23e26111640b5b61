import { nextTick, onBeforeUnmount, ref } from 'vue'
import { scrollBehavior } from '@/core'

const interval = 2000

const isAtEnd = () => {
  const { scrollHeight } = document.documentElement
  return scrollY + innerHeight >= scrollHeight - 1
}

/** The number of messages to show. It grows by one every two seconds, but not while the user has scrolled up. */
export function useArrivals(total: number) {
  const arrived = ref(1)

  const timer = setInterval(async () => {
    if (arrived.value >= total) return clearInterval(timer)
    if (!isAtEnd()) return
    arrived.value++
    await nextTick()
    scrollTo({ top: document.documentElement.scrollHeight, behavior: scrollBehavior() })
  }, interval)
  onBeforeUnmount(() => clearInterval(timer))

  return arrived
}
