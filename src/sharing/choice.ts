import { ref } from 'vue'

/** Some of several pictures, by their places, in the order in which the user ticked them. */
export function useChoice(places: number[] = []) {
  const chosen = ref(places)

  return {
    chosen,
    /** The turn of a picture, from 1 on; 0 when it isn't ticked. */
    rank: (place: number) => chosen.value.indexOf(place) + 1,
    choose(place: number) {
      const others = chosen.value.filter((other) => other !== place)
      chosen.value = others.length < chosen.value.length ? others : [...others, place]
    },
  }
}
