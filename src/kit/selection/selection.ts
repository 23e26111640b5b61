import { computed, reactive, ref, watch } from 'vue'
import type { Value } from '@/core'

export interface SelectionOptions {
  /**
   * For lists that come page by page. "全选" is then a choice of its own, and ticking one after the other never amounts to
   * it. A further page is ticked along, or ends it.
   */
  furtherPages?: 'ticked' | 'unticked'
}

/**
 * What is ticked of a list, by its ids. What leaves the list isn't ticked any more.
 *
 *     const selection = useSelection(() => favorites.list, ({ goods_id }) => goods_id, { furtherPages: 'unticked' })
 *
 *     <TickBox :is-ticked="selection.has([goods])" @click="selection.toggle([goods])" />
 *     <SelectionBar :selection><button @click="remove(selection.ids)">删除</button></SelectionBar>
 */
export function useSelection<T>(items: () => T[], idOf: (item: T) => Value, { furtherPages }: SelectionOptions = {}) {
  /** In the order of the ticks. */
  const ids = ref<string[]>([])
  /** "全选" was chosen, and nothing has been taken out since. */
  const isWhole = ref(false)

  const idsOf = (some: T[]) => some.map((item) => String(idOf(item)))

  const has = (some: T[]) => some.length > 0 && idsOf(some).every((id) => ids.value.includes(id))
  const isAll = computed(() => (furtherPages ? isWhole.value : has(items())))

  function set(some: T[], isTicked: boolean) {
    const meant = idsOf(some)
    const others = ids.value.filter((id) => !meant.includes(id))
    ids.value = isTicked ? [...others, ...meant] : others
    if (!isTicked) isWhole.value = false
  }

  /** All of them, or none when they all are already. */
  const toggle = (some: T[]) => set(some, !has(some))

  function toggleAll() {
    const isTicked = !isAll.value
    set(items(), isTicked)
    isWhole.value = isTicked
  }

  function clear() {
    ids.value = []
    isWhole.value = false
  }

  watch(
    () => idsOf(items()),
    (now) => {
      if (isWhole.value && furtherPages === 'ticked') return void (ids.value = now)
      ids.value = ids.value.filter((id) => now.includes(id))
      if (ids.value.length < now.length) isWhole.value = false
    },
  )

  return reactive({ ids, isAll, has, set, toggle, toggleAll, clear })
}

export type Selection = Pick<ReturnType<typeof useSelection>, 'ids' | 'isAll' | 'toggleAll' | 'clear'>
