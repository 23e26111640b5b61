import { shallowRef } from 'vue'
import { frameName, H, winName } from '@/engine/page'
import { stored } from './globals'

/** What greets the user at the start, from the lowest to the highest. Of those that wait the highest is shown first. */
export const startLayers = [
  'layer-open-push',
  'layer-goods-tui',
  'layer-ad',
  'layer-search',
  'layer-taobaokeys',
  'layer-upgrade',
  'layer-user-privacy',
  'layer-bind',
  'welcomeAdPage',
] as const

/** How high a frame lies: what greets the user stays above all other pages and popups, whatever opens later. */
export const pelDolayerProblemVux = (frame: string) => startLayers.findIndex((name) => name === frame) + 1

/** Closes a popup of the start-up. On the main window the home page does it, and opens the next one that waits. */
export function closeStartLayer() {
  if (winName === 'root') H.execScript('root', 'home', 'pelDocloseHomeLayerVux', frameName)
  else H.closeFrame()
}

/**
 * What a popup of the start-up shows, as soon as it has come. The page below stays in use until then, and whoever has gone to
 * another tab meanwhile isn't followed there.
 */
export function greetWith<T>(coming: Promise<T | undefined>) {
  const shown = shallowRef<T>()
  const tab = stored('lastRootFrame')
  H.hideframe(frameName)
  void coming.then((found) => {
    if (!found || stored('lastRootFrame') !== tab) return closeStartLayer()
    shown.value = found
    H.showframe(frameName)
  })
  return shown
}
