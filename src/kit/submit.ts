import { ref } from 'vue'

/** Runs something one at a time: taps while it runs do nothing. `isBusy` tells the button. */
export function useSubmit<Args extends unknown[]>(run: (...args: Args) => unknown) {
  const isBusy = ref(false)
  async function submit(...args: Args) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      await run(...args)
    } finally {
      isBusy.value = false
    }
  }
  return { isBusy, submit }
}
