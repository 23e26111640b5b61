import { computed, ref, type Ref } from 'vue'
import { useResource } from '@/core'
import type { Plain } from '@/engine/page'

/**
 * Figures for something that the user chooses, such as a period. Only the last choice counts, and one whose figures
 * don't come is taken back: what is marked is always what is shown.
 */
export function useReport<Choice, Figures>(first: Choice, url: string, fieldsOf: (choice: Choice) => Plain) {
  const choice = ref(first) as Ref<Choice>
  const known = useResource<Figures>(url, () => fieldsOf(choice.value), { start: 'call', once: true, isTold: true })
  let shown = first

  async function choose(wanted: Choice) {
    choice.value = wanted
    if (await known.load()) shown = choice.value
    else choice.value = shown
  }

  return { choice, figures: computed(() => known.data), choose }
}
