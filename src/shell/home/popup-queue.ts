import { isInFront, openNamed, startLayers, stored, type RouteRecord } from '@/core'
import { engine, expose, H, on } from '@/engine/page'
import type { LayerQueue } from './start-popups'

/** These popups only open on the home tab. The others open on any tab. */
const adverts = ['layer-goods-tui', 'layer-ad']

/** The popups after the start of the app. They open one at a time, in the order of `startLayers`. */
export function popupQueue(): LayerQueue {
  const waiting = new Map<string, RouteRecord>()
  let shown = ''
  let allowed: readonly string[] = []

  function show({ name = '', url = '', pageParam }: RouteRecord) {
    shown = name
    waiting.delete(name)
    openNamed(url, pageParam, { name, rect: {} })
  }

  const mayShow = (name: string) =>
    allowed.includes(name) && (!adverts.includes(name) || stored('lastRootFrame').startsWith('home'))

  /** Opens the next popup. If another window is in front, it waits until the user returns. */
  function openNext() {
    shown = ''
    const name = isInFront() && startLayers.findLast((name) => waiting.has(name) && mayShow(name))
    if (name) show(waiting.get(name)!)
  }

  /**
   * Whether the popup is still open. It may have closed without calling `pelDocloseHomeLayerVux`, for example if its
   * code couldn't be loaded.
   */
  const isShown = () => engine.frameNames().includes(shown)

  const openNextIfFree = () => {
    if (!isShown()) openNext()
  }
  on('viewappear', openNextIfFree)
  on('lastRootFrame', openNextIfFree)

  expose({
    /** Each popup calls this with its name when it closes, also one that was opened before the page was drawn again. */
    pelDocloseHomeLayerVux(name: string) {
      H.closeFrame(name)
      if (name === shown) openNext()
    },
  })

  return {
    /** Adds a popup. It replaces one with the same name, also if that is open. */
    add(route) {
      if (route.name === shown && isShown()) return show(route)
      waiting.set(route.name ?? '', route)
      openNextIfFree()
    },
    open(names = startLayers) {
      allowed = names
      openNextIfFree()
    },
    get isOpen() {
      return allowed === startLayers
    },
  }
}
