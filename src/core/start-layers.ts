import { shallowRef } from 'vue'
import { frameName, H, winName } from '@/engine/page'
import { stored } from './globals'

/**
 * The popups at the start of the app, from the lowest to the highest. The highest of those that wait is shown first.
 */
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

/** The level of a frame. The popups of the start lie above all other pages and popups. */
export const pelDolayerProblemVux = (frame: string) => startLayers.findIndex((name) => name === frame) + 1

/** Closes a popup of the start. In the main window the home page closes it, and then opens the next one. */
export function closeStartLayer() {
  if (winName === 'root') H.execScript('root', 'home', 'pelDocloseHomeLayerVux', frameName)
  else H.closeFrame()
}

/**
 * Shows a popup of the start as soon as its content has come. Until then the page below can be used. If the user has
 * changed the tab by then, or there is no content, the popup closes.
 */
export function showOnceLoaded<T>(coming: Promise<T | undefined>) {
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
