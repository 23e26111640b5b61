import { computed, ref, type Ref } from 'vue'
import { useResource } from '@/core'
import type { Plain } from '@/engine/page'

/**
 * Figures that depend on a choice of the user, such as a period. Only the latest choice counts. If its figures can't be
 * loaded, the former choice is restored, so that the choice and the figures on the page belong together.
 */
export function useReport<Choice, Figures>(first: Choice, url: string, fieldsOf: (choice: Choice) => Plain) {
  const choice = ref(first) as Ref<Choice>
  const resource = useResource<Figures>(url, () => fieldsOf(choice.value), { start: 'call', once: true, isTold: true })
  let shown = first

  async function choose(wanted: Choice) {
    choice.value = wanted
    if (await resource.load()) shown = choice.value
    else choice.value = shown
  }

  return { choice, figures: computed(() => resource.data), choose }
}
