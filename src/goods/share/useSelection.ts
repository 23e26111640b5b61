import { computed, reactive, ref } from 'vue'
import { useChoice } from '@/sharing'
import type { ShareMaterial } from './material'

/** Which pictures go out, in the order in which the user ticked them. The poster is the first picture, and ticked. */
export function useSelection(material: ShareMaterial) {
  const { chosen, rank, choose } = useChoice([0])
  const hasVideo = ref(false)

  return reactive({
    hasVideo,
    rank,
    count: computed(() => chosen.value.length + Number(hasVideo.value)),
    pictures: computed(() => chosen.value.flatMap((place) => material.pictures[place] ?? [])),
    choose,
  })
}

export type Selection = ReturnType<typeof useSelection>
