import { computed, reactive, type Ref } from 'vue'
import { pelDoopenImageVux, savePictures } from '@/core'
import { useSubmit } from '@/kit'
import { useChoice } from '../choice'
import type { Material } from './material'

const mostPictures = 6

/** The pictures to share: the poster, which is always included, and those that the user ticks. */
export function useSharedPictures(material: Ref<Material | undefined>) {
  const { chosen, rank, choose } = useChoice()
  const poster = computed(() => (material.value?.images ?? '').replaceAll('"', "'"))
  const all = computed(() => [poster.value, ...(material.value?.lunbo ?? [])])
  const choices = computed(() => all.value.slice(1, mostPictures + 1))
  const ticked = computed(() => chosen.value.map((index) => choices.value[index]))
  const { isBusy, submit: save } = useSubmit(() => savePictures([...ticked.value, poster.value]))

  return reactive({
    poster,
    all,
    choices,
    /** The pictures to share, the poster first. */
    shared: computed(() => [poster.value, ...ticked.value]),
    count: computed(() => chosen.value.length),
    rank,
    choose,
    isBusy,
    save,
    /** Opens the picture viewer. Index 0 is the poster. */
    view: (index: number) => pelDoopenImageVux(all.value, index),
  })
}

export type Pictures = ReturnType<typeof useSharedPictures>
