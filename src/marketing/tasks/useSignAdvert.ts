import { ref } from 'vue'
import { hasWideAdvert, pelDocloseNativeVux, pelDoloadNativeVux } from '@/core'
import { on, storage } from '@/engine/page'

/** The advert's size, relative to the window's width. */
const width = 0.64
const height = 0.36

/**
 * The advert at the bottom of the sign-in popup. The page calls `request` when it sends the sign-in, so that the advert
 * is loaded when the popup opens.
 */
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
