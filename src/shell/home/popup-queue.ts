import { isInFront, openNamed, startLayers, stored, type RouteRecord } from '@/core'
import { engine, expose, H, on } from '@/engine/page'
import type { LayerQueue } from './start-popups'

/** They belong to the home page; what else greets the user may do so on any tab. */
const adverts = ['layer-goods-tui', 'layer-ad']

/** The popups that greet the user on the home page, one at a time and in a fixed order. */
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

  /** Where the last popup led to another window, the next one waits until the user is back. */
  function next() {
    shown = ''
    const name = isInFront() && startLayers.findLast((name) => waiting.has(name) && mayShow(name))
    if (name) show(waiting.get(name)!)
  }

  /** It may have closed without a word, as when its code could not be fetched. */
  const isShown = () => engine.frameNames().includes(shown)

  const goOn = () => {
    if (!isShown()) next()
  }
  on('viewappear', goOn)
  on('lastRootFrame', goOn)

  expose({
    /** Each of these popups calls it with its name when it is done, those of a page that was since drawn anew included. */
    pelDocloseHomeLayerVux(name: string) {
      H.closeFrame(name)
      if (name === shown) next()
    },
  })

  return {
    /** A newer popup takes the place of one with its name, on show or not. */
    add(route) {
      if (route.name === shown && isShown()) return show(route)
      waiting.set(route.name ?? '', route)
      goOn()
    },
    open(names = startLayers) {
      allowed = names
      goOn()
    },
    get isOpen() {
      return allowed === startLayers
    },
  }
}
