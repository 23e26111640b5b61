import { computed, reactive, ref } from 'vue'
import type { ShareMaterial } from './material'

/** Which pictures go out, in the order in which the user ticked them. The poster is the first picture, and ticked. */
export function useSelection(material: ShareMaterial) {
  const positions = ref([0])
  const hasVideo = ref(false)

  return reactive({
    hasVideo,
    /** The place of a picture among the ticked ones, from 1 on; 0 when it isn't ticked. */
    rank: (position: number) => positions.value.indexOf(position) + 1,
    count: computed(() => positions.value.length + Number(hasVideo.value)),
    pictures: computed(() => positions.value.flatMap((position) => material.pictures[position] ?? [])),
    choose(position: number) {
      const others = positions.value.filter((other) => other !== position)
      positions.value = others.length < positions.value.length ? others : [...others, position]
    },
  })
}

export type Selection = ReturnType<typeof useSelection>
