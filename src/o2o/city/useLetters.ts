import { onBeforeUnmount, onMounted, ref } from 'vue'

/** There are no cities under the others. */
export const letters = [...'ABCDEFGHJKLMNPQRSTWXYZ']

const sectionId = (letter: string) => `${letter}_city`

/** A letter counts as reached when its section comes so close to the top. */
const nearness = 10

/** The letter at which a long list of cities stands, and the way to each. `top` is where the list comes into sight. */
export function useLetters(top: () => number) {
  const current = ref(letters[0])

  const offset = (letter: string) =>
    (document.getElementById(sectionId(letter))?.getBoundingClientRect().top ?? Infinity) - top()

  const follow = () =>
    (current.value = (scrollY > 0 && letters.findLast((letter) => offset(letter) <= nearness)) || letters[0])

  function goTo(letter: string) {
    scrollBy(0, offset(letter))
    current.value = letter
  }

  onMounted(() => addEventListener('scroll', follow, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', follow))

  return { current, goTo, sectionId }
}
