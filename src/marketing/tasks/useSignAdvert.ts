import { ref } from 'vue'
import { hasWideAdvert, pelDocloseNativeVux, pelDoloadNativeVux } from '@/core'
import { on, storage } from '@/engine/page'

/** The advert's size, in parts of the window's width. */
const width = 0.64
const height = 0.36

/** The advert at the foot of the sign-in popup. It is asked for along with the sign-in, so that it is there with the popup. */
export function useSignAdvert() {
  const id = ref('')
  let isAwaited = false

  on('onADLoadHType', () => {
    if (isAwaited) id.value = storage.get<string[]>('onADLoadId')?.[0] ?? ''
    isAwaited = false
  })

  function close() {
    isAwaited = false
    if (id.value) pelDocloseNativeVux(id.value)
    id.value = ''
  }

  function request() {
    close()
    if (!hasWideAdvert()) return
    isAwaited = true
    void pelDoloadNativeVux(innerWidth * width, innerWidth * height, 'hType')
  }

  return { id, request, close }
}
