import { reactive, watch } from 'vue'
import type { Value } from '@/core'
import type { SavedGoods } from './saved'

export interface Footprint extends SavedGoods {
  id: Value
  /** The beginning of the day of the visit, in Unix seconds. */
  day_time: number
}

export interface Day {
  time: number
  prints: Footprint[]
}

/** Groups footprints by day. The days keep the order of their first footprints. */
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
 * The tick boxes of whole days. A tap on a box ticks the footprints of its day. Ticking them one by one doesn't tick the
 * box, since a later page may bring more footprints of that day.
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
