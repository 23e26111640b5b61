import { layerNames, pagePath, type LayerQueue, type RouteRecord } from '@/core'
import { expose, H } from '@/engine/page'

/** The popups that greet the user on the home page, one at a time and in a fixed order. */
export function popupQueue(): LayerQueue {
  const waiting = new Map<string, RouteRecord>()
  let shown = ''
  let isOpen = false

  function next() {
    shown = layerNames.find((name) => waiting.has(name)) ?? ''
    if (!shown) return
    const { url = '', pageParam } = waiting.get(shown)!
    waiting.delete(shown)
    H.openFrame(shown, pagePath(url), {}, pageParam)
  }

  expose({
    /** Each of these popups calls it with its name when it is done, those of a page that was since drawn anew included. */
    pelDocloseHomeLayerVux(name: string) {
      H.closeFrame(name)
      if (name === shown) next()
    },
  })

  return {
    add(route) {
      waiting.set(route.name ?? '', route)
      if (isOpen && !shown) next()
    },
    open() {
      isOpen = true
      if (!shown) next()
    },
    get isOpen() {
      return isOpen
    },
  }
}
