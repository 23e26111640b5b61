import { computed, getCurrentScope, onScopeDispose, ref, watch, type Ref } from 'vue'
import { phoneNow, serverSeconds, type Value } from '@/core'

/** One timer serves all countdowns of a page, and none runs without one. */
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
 * The whole seconds that are left until a moment of the server's, in Unix seconds, counted down to 0; nothing while the
 * moment isn't known.
 *
 *     const left = useSecondsLeft(() => order.value?.end_time)
 */
export const useSecondsLeft = (end: () => Value | undefined) =>
  counted(() => (end() ? Number(end()) - serverSeconds() : undefined))

/** The same for so many seconds from now on, whatever time it is. */
export function useSecondsOf(span: number) {
  const start = phoneNow()
  return counted(() => span - Math.floor((phoneNow() - start) / 1000))
}

/** A server that doesn't answer, or doesn't go on, is asked less and less often. */
const [firstPause, longestPause] = [1000, 60_000]

/** Looks for what comes next when a countdown ends, and again as long as what was found is over, too. */
export function lookWhenOver(left: Ref<number | undefined>, look: () => unknown) {
  let next: ReturnType<typeof setTimeout> | undefined

  function again(pause: number) {
    clearTimeout(next)
    if (left.value !== 0) return
    next = setTimeout(again, pause, Math.min(pause * 2, longestPause))
    look()
  }

  watch(left, () => again(firstPause), { immediate: true })
  onScopeDispose(() => clearTimeout(next))
}

/** Hours, minutes and seconds for the boxes of a clock, two characters each. The hours go on past a day. */
export function clockParts(seconds: number | undefined): [hour: string, minute: string, second: string] {
  if (seconds === undefined || Number.isNaN(seconds)) return ['--', '--', '--']
  const two = (part: number) => String(part).padStart(2, '0')
  return [two(Math.floor(seconds / 3600)), two(Math.floor(seconds / 60) % 60), two(seconds % 60)]
}
