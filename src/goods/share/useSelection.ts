import { computed, reactive, ref } from 'vue'
import { useChoice } from '@/sharing'
import type { ShareMaterial } from './material'

/**
 * The pictures to share, in the order in which the user ticked them. At the start only the poster is ticked, which is
 * the first picture.
 */
export function useSelection(material: ShareMaterial) {
  const { chosen, rank, choose } = useChoice([0])
  const hasVideo = ref(false)

  return reactive({
    hasVideo,
    rank,
    count: computed(() => chosen.value.length + Number(hasVideo.value)),
    pictures: computed(() => chosen.value.flatMap((index) => material.pictures[index] ?? [])),
    choose,
  })
}

export type Selection = ReturnType<typeof useSelection>
