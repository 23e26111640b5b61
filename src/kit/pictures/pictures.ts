import { computed, reactive, ref } from 'vue'
import { engine, H } from '@/engine/page'
import { useSubmit } from '../submit'
import { pickPicture, uploadPicture, type PickedPicture } from './pick'

interface Picture {
  /** Where the page shows it from: the phone, which has it already. */
  shown: string
  /** Where the server keeps it; empty while it is on its way there. */
  address: string
}

/**
 * The pictures that a form sends along. Each goes to the server as soon as it is chosen; `position` tells it what for.
 *
 *     const pictures = usePictures('feedback')
 *
 *     <PictureField :of="pictures" />
 *     <FormPage :ready="text.length >= 10 && !pictures.isBusy" …>
 *
 *     { image: pictures.addresses }
 */
export function usePictures(position: string, most = 3) {
  const list = ref<Picture[]>([])

  async function add() {
    const path = await pickPicture()
    if (!path) return
    if (list.value.length >= most) return H.toast('上传图片超限')
    const picture = reactive({ shown: engine.device.files.url(path), address: '' })
    list.value.push(picture)
    const address = await uploadPicture(path, position)
    if (address) picture.address = address
    else remove(picture)
  }

  const remove = (picture: Picture) => void (list.value = list.value.filter((other) => other !== picture))

  return reactive({
    list,
    most,
    addresses: computed(() => list.value.flatMap(({ address }) => address || [])),
    /** Whether one is still on its way; a form that goes out now would lack it. */
    isBusy: computed(() => list.value.some(({ address }) => !address)),
    add,
    remove,
  })
}

export type Pictures = ReturnType<typeof usePictures>

/**
 * One picture that is saved by itself, such as an avatar. `shown` is the chosen one from the moment it is chosen; when it
 * can't be uploaded, or `save` doesn't give `true`, the former one stands again.
 *
 *     const avatar = usePicture('avatar', (address) => saveField('avatar', address), { ratio: 1 })
 *
 *     <img :src="avatar.shown || user.avatar" @click="avatar.change" />
 */
export function usePicture(
  position: string,
  save: (address: string) => Promise<boolean> | boolean,
  picked: PickedPicture = {},
) {
  const shown = ref('')

  const { isBusy, submit: change } = useSubmit(async () => {
    const path = await pickPicture(picked)
    if (!path) return
    const former = shown.value
    shown.value = engine.device.files.url(path)
    const address = await uploadPicture(path, position)
    if (!address || !(await save(address))) shown.value = former
  })

  return reactive({ shown, isBusy, change })
}
