import { computed, reactive, ref } from 'vue'
import { engine, H } from '@/engine/page'
import { useSubmit } from '../submit'
import { pickPicture, uploadPicture, type PickedPicture } from './pick'

interface Picture {
  /** The local address, which the page shows. */
  shown: string
  /** The address on the server. It is empty while the picture is being uploaded. */
  address: string
}

/**
 * The pictures of a form. Each is uploaded as soon as it is chosen. `position` tells the server what they are for.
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
    /** Whether a picture is still being uploaded. A form that is sent now would lack it. */
    isBusy: computed(() => list.value.some(({ address }) => !address)),
    add,
    remove,
  })
}

export type Pictures = ReturnType<typeof usePictures>

/**
 * A single picture that is saved at once, such as an avatar. `shown` is the new picture as soon as it is chosen. It
 * changes back if the upload fails or `save` returns `false`.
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
