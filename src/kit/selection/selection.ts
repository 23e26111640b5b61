import { computed, reactive, ref, watch } from 'vue'
import type { Value } from '@/core'

export interface SelectionOptions {
  /**
   * For lists with several pages: what happens to "全选" when another page arrives. Its entries are selected too, or "全选"
   * ends. Selecting every single entry doesn't count as "全选" there.
   */
  furtherPages?: 'ticked' | 'unticked'
}

/**
 * The selected entries of a list, by their ids. Entries that leave the list are no longer selected.
 *
 *     const selection = useSelection(() => favorites.list, ({ goods_id }) => goods_id, { furtherPages: 'unticked' })
 *
 *     <TickBox :is-ticked="selection.has([goods])" @click="selection.toggle([goods])" />
 *     <SelectionBar :selection><button @click="remove(selection.ids)">删除</button></SelectionBar>
 */
export function useSelection<T>(items: () => T[], idOf: (item: T) => Value, { furtherPages }: SelectionOptions = {}) {
  /** In the order in which they were selected. */
  const ids = ref<string[]>([])
  /** True from a tap on "全选" until an entry is deselected. */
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

  /** Selects the given entries. If all are selected already, it deselects them. */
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
