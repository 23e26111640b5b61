import { computed, getCurrentScope, onScopeDispose, ref, watch, type Ref } from 'vue'
import { phoneNow, serverSeconds, type Value } from '@/core'

/** All countdowns of a page share one timer, which runs only while there are countdowns. */
const ticks = ref(0)
let watchers = 0
let timer: ReturnType<typeof setInterval> | undefined

function counted(left: () => number | undefined) {
  if (!watchers++) timer = setInterval(() => ticks.value++, 1000)
  if (getCurrentScope()) onScopeDispose(() => void (--watchers || clearInterval(timer)))
  return computed(() => {
    void ticks.value
    const seconds = left()
    return seconds && Math.max(0, seconds)
  })
}

/**
 * How many whole seconds are left until a time of the server, which is given in Unix seconds. It counts down to 0, and
 * is `undefined` while the time isn't known.
 *
 *     const left = useSecondsLeft(() => order.value?.end_time)
 */
export const useSecondsLeft = (end: () => Value | undefined) =>
  counted(() => (end() ? Number(end()) - serverSeconds() : undefined))

/** Counts down from `span` seconds to 0, beginning now. */
export function useSecondsOf(span: number) {
  const start = phoneNow()
  return counted(() => span - Math.floor((phoneNow() - start) / 1000))
}

/** The pause between two tries, in milliseconds. It doubles each time. */
const [firstPause, longestPause] = [1000, 60_000]

/** Calls `load` when a countdown ends, and again until a new one runs. Each try waits longer than the one before. */
export function reloadWhenOver(left: Ref<number | undefined>, load: () => unknown) {
  let next: ReturnType<typeof setTimeout> | undefined

  function again(pause: number) {
    clearTimeout(next)
    if (left.value !== 0) return
    next = setTimeout(again, pause, Math.min(pause * 2, longestPause))
    load()
  }

  watch(left, () => again(firstPause), { immediate: true })
  onScopeDispose(() => clearTimeout(next))
}

/** Hours, minutes and seconds as texts of two digits. The hours may be more than 24. */
export function clockParts(seconds: number | undefined): [hour: string, minute: string, second: string] {
  if (seconds === undefined || Number.isNaN(seconds)) return ['--', '--', '--']
  const two = (part: number) => String(part).padStart(2, '0')
  return [two(Math.floor(seconds / 3600)), two(Math.floor(seconds / 60) % 60), two(seconds % 60)]
}
