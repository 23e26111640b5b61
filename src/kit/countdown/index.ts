import { computed, getCurrentScope, onScopeDispose, ref } from 'vue'
import { serverSeconds } from '@/core'

const now = ref(serverSeconds())
let watchers = 0
let timer: ReturnType<typeof setInterval> | undefined

/** One timer serves all countdowns of a page, and none runs without one. */
function followTime() {
  now.value = serverSeconds()
  if (!watchers++) timer = setInterval(() => (now.value = serverSeconds()), 1000)
  if (getCurrentScope()) onScopeDispose(() => void (--watchers || clearInterval(timer)))
}

/**
 * The whole seconds that are left until a moment in Unix seconds, counted down to 0; nothing while the moment isn't
 * known.
 *
 *     const left = useSecondsLeft(() => order.value?.end_time)
 */
export function useSecondsLeft(end: () => number | string | undefined) {
  followTime()
  return computed(() => (end() ? Math.max(0, Number(end()) - now.value) : undefined))
}

/** Hours, minutes and seconds for the boxes of a clock, two characters each. The hours go on past a day. */
export function clockParts(seconds: number | undefined): [hour: string, minute: string, second: string] {
  if (seconds === undefined || Number.isNaN(seconds)) return ['--', '--', '--']
  const two = (part: number) => String(part).padStart(2, '0')
  return [two(Math.floor(seconds / 3600)), two(Math.floor(seconds / 60) % 60), two(seconds % 60)]
}
