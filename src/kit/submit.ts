import { computed, ref, type Ref } from 'vue'

/** Lets one of several things run at a time: taps that come meanwhile do nothing. `busy` names the one that runs. */
export function useOnce<What extends string>() {
  const busy = ref('') as Ref<What | ''>

  async function once<Result>(what: What, run: () => Result | Promise<Result>): Promise<Result | undefined> {
    if (busy.value) return
    busy.value = what
    try {
      return await run()
    } finally {
      busy.value = ''
    }
  }

  return { busy, once }
}

/** The same for a single thing. `isBusy` tells the button. */
export function useSubmit<Args extends unknown[], Result>(run: (...args: Args) => Result | Promise<Result>) {
  const { busy, once } = useOnce<'submit'>()
  const isBusy = computed(() => busy.value !== '')
  return { isBusy, submit: (...args: Args) => once('submit', () => run(...args)) }
}
