import { ref } from 'vue'

/** Lets one thing run at a time: taps that come meanwhile do nothing. `busy` names what runs. */
export function useOnce() {
  const busy = ref('')

  async function once(what: string, run: () => unknown) {
    if (busy.value) return
    busy.value = what
    try {
      await run()
    } finally {
      busy.value = ''
    }
  }

  return { busy, once }
}
