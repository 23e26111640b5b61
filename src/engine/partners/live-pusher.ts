import type { LivePusher } from './types'

/** TODO: the camera. */
export const createLivePusher = (): LivePusher => ({
  open: async () => false,
  start() {},
  stop() {},
  switchCamera() {},
  setMirror() {},
  setFlash() {},
  setMute() {},
  setBeauty() {},
})
