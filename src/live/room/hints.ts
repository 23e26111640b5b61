import { readonly, ref } from 'vue'
import { wait } from '@/core'
import type { LiveImMessage } from './talk'

const pause = 1000
const length = 1500

/** Shows the server's short messages one after the other, with a pause before each. */
export function useHints() {
  const shown = ref<LiveImMessage>()
  const waiting: LiveImMessage[] = []
  let isBusy = false

  async function add(hint: LiveImMessage) {
    waiting.push(hint)
    if (isBusy) return
    isBusy = true
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      await wait(pause)
      shown.value = next
      await wait(length)
      shown.value = undefined
    }
    isBusy = false
  }
  return { shown: readonly(shown), add }
}
