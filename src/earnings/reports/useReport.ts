import { keepFresh, patiently } from '@/core'
import { ref, shallowRef, type Ref } from 'vue'

/**
 * Figures for something that the user chooses, such as a period. Only the last choice counts, and one whose figures
 * don't come is taken back: what is marked is always what is shown.
 */
export function useReport<Choice, Figures>(first: Choice, load: (choice: Choice) => Promise<Figures | undefined>) {
  const choice = ref(first) as Ref<Choice>
  const figures = shallowRef<Figures>()
  let shown = first
  let round = 0

  async function choose(wanted: Choice) {
    const asked = ++round
    choice.value = wanted
    const answer = await load(wanted)
    if (asked !== round) return
    if (answer) {
      figures.value = answer
      shown = wanted
    } else {
      choice.value = shown
      void tryAgain()
    }
  }

  const complete = () => void (figures.value || choose(choice.value))
  const tryAgain = patiently(complete)
  keepFresh(complete)

  return { choice, figures, choose }
}
