import { onBeforeUnmount, onMounted, ref } from 'vue'

/** The initials of cities. No city begins with one of the other letters. */
export const letters = [...'ABCDEFGHJKLMNPQRSTWXYZ']

const sectionId = (letter: string) => `${letter}_city`

/** A letter is the current one when its section is at most so many pixels below the top of the list. */
const tolerance = 10

/**
 * For a list of cities by their initials: the letter that is at the top, and a function that scrolls to a letter. `top`
 * returns the height of the bar that covers the upper end of the list.
 */
export function useLetters(top: () => number) {
  const current = ref(letters[0])

  const offset = (letter: string) =>
    (document.getElementById(sectionId(letter))?.getBoundingClientRect().top ?? Infinity) - top()

  const updateCurrent = () =>
    (current.value = (scrollY > 0 && letters.findLast((letter) => offset(letter) <= tolerance)) || letters[0])

  function goTo(letter: string) {
    scrollBy(0, offset(letter))
    current.value = letter
  }

  onMounted(() => addEventListener('scroll', updateCurrent, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', updateCurrent))

  return { current, goTo, sectionId }
}
