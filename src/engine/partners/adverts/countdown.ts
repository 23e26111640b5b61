import { onBeforeUnmount, ref } from 'vue'

/** Counts whole seconds down to 0. */
export function useCountdown(seconds: number, onEnd?: () => void) {
  const left = ref(seconds)
  const timer = setInterval(() => {
    left.value--
    if (left.value > 0) return
    clearInterval(timer)
    onEnd?.()
  }, 1000)
  onBeforeUnmount(() => clearInterval(timer))
  return left
}
