import { reactive, watch } from 'vue'
import type { Value } from '@/core'
import type { SavedGoods } from './saved'

export interface Footprint extends SavedGoods {
  id: Value
  /** When the day of the visit began, in Unix seconds. */
  day_time: number
}

export interface Day {
  time: number
  prints: Footprint[]
}

/** The footprints of each day, in the order in which the days first come. */
export function byDay(prints: Footprint[]): Day[] {
  const days = new Map<number, Footprint[]>()
  for (const print of prints) days.set(print.day_time, [...(days.get(print.day_time) ?? []), print])
  return [...days].map(([time, prints]) => ({ time, prints }))
}

interface Ticks {
  ids: string[]
  isAll: boolean
  set(prints: Footprint[], isTicked: boolean): void
}

/**
 * The boxes of whole days. Each says what was last done with it, or with everything: ticking its footprints one after the
 * other doesn't tick it, since more of that day may follow.
 */
export function useDayBoxes(days: () => Day[], selection: Ticks) {
  const ticked = reactive(new Set<number>())

  function toggle({ time, prints }: Day) {
    const isTicked = !ticked.delete(time)
    if (isTicked) ticked.add(time)
    selection.set(prints, isTicked)
  }

  watch(
    () => (selection.isAll ? days() : []),
    (all) => all.forEach(({ time }) => ticked.add(time)),
  )
  watch(
    () => selection.ids.length,
    (count) => count || ticked.clear(),
  )

  return { has: ({ time }: Day) => ticked.has(time), toggle }
}
