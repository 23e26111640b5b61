import { computed, reactive, ref, type Ref } from 'vue'
import type { Value } from '@/core'

/** A second tap so many milliseconds after the answer is one too many, not a change of mind. */
export const secondTap = 300

/**
 * Lets one of several things run at a time: taps that come meanwhile do nothing, nor do those in the `rest` that follows,
 * in milliseconds. `busy` names the one that runs.
 */
export function useOnce<What extends string>(rest = 0) {
  const busy = ref('') as Ref<What | ''>
  let isFree = true

  async function once<Result>(what: What, run: () => Result | Promise<Result>): Promise<Result | undefined> {
    if (!isFree) return
    isFree = false
    busy.value = what
    try {
      return await run()
    } finally {
      busy.value = ''
      if (rest) setTimeout(() => (isFree = true), rest)
      else isFree = true
    }
  }

  return { busy, once }
}

/** The same for a single thing. `isBusy` tells the button. */
export function useSubmit<Args extends unknown[], Result>(
  run: (...args: Args) => Result | Promise<Result>,
  rest?: number,
) {
  const { busy, once } = useOnce<'submit'>(rest)
  const isBusy = computed(() => busy.value !== '')
  return { isBusy, submit: (...args: Args) => once('submit', () => run(...args)) }
}

/**
 * The same for things that have nothing to do with each other, such as those of a list: a tap on one waits for no other.
 * `busy` has those that run, or have just done so.
 */
export function useOnceEach() {
  const busy = reactive(new Set<Value | undefined>())

  async function once(id: Value | undefined, run: () => unknown) {
    if (busy.has(id)) return
    busy.add(id)
    try {
      await run()
    } finally {
      setTimeout(() => busy.delete(id), secondTap)
    }
  }

  return { busy, once }
}
