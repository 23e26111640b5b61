import { watch, type ShallowRef } from 'vue'
import { engine } from '@/engine/page'

/**
 * When rows go or come, others lie under the finger: the second of two quick taps on one row isn't for the next one. `box`
 * holds them. On phones what was tapped last counts as hovered.
 */
export const useSteadyRows = (rows: () => unknown, box: Readonly<ShallowRef<Element | null>>) =>
  watch(rows, () => box.value?.matches(':hover') && engine.guard())
