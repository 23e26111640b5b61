import { engine } from '@/engine/page'

/** Plays a video over the whole screen. `path` is a file of the app, or an address. */
export const pelDovideoPlayerVux = (title: string, path: string) =>
  void engine.device.player.play({ title, video: path })
