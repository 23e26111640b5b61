import { ref } from 'vue'

/** The indexes of the ticked pictures, in the order in which the user ticked them. */
export function useChoice(indexes: number[] = []) {
  const chosen = ref(indexes)

  return {
    chosen,
    /** The position of a picture in this order, from 1 on. 0 if it isn't ticked. */
    rank: (index: number) => chosen.value.indexOf(index) + 1,
    choose(index: number) {
      const others = chosen.value.filter((other) => other !== index)
      chosen.value = others.length < chosen.value.length ? others : [...others, index]
    },
  }
}
