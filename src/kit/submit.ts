import { computed, reactive, ref, type Ref } from 'vue'
import type { Value } from '@/core'

/** A tap within this many milliseconds after the answer is the second one of a double tap, and is ignored. */
export const secondTap = 300

/**
 * Runs one of several actions at a time. Taps are ignored while one runs, and for `rest` milliseconds after it. `busy`
 * is the name of the running action.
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

/**
 * Runs an action unless it runs already or ended less than `rest` milliseconds ago. `isBusy` is for the look of the
 * button.
 */
export function useSubmit<Args extends unknown[], Result>(
  run: (...args: Args) => Result | Promise<Result>,
  rest?: number,
) {
  const { busy, once } = useOnce<'submit'>(rest)
  const isBusy = computed(() => busy.value !== '')
  return { isBusy, submit: (...args: Args) => once('submit', () => run(...args)) }
}

/**
 * Runs an action for each id separately, such as for the rows of a list: a row doesn't wait for the others. `busy` has
 * the ids whose action runs, or has ended a moment ago.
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
