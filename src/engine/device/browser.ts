import { showNoConnection } from '../phone/no-connection'
import type { Ground } from '../phone/world'
import type { Apps, Browser } from './types'
import { outsideAddress } from './outside'

const look = 'display: block; width: 100%; height: 100%; border: 0; background: #fff'

/** Runs along the upper edge until the page is there. */
function showProgress(into: HTMLElement, frame: HTMLIFrameElement) {
  const bar = into.ownerDocument.createElement('i')
  bar.style.cssText = 'position: absolute; inset: 0 0 auto; height: 2px; background: #ff412a; transform-origin: 0 0'
  into.append(bar)
  bar.animate([{ scale: '0 1' }, { scale: '0.7 1', offset: 0.2 }, { scale: '0.95 1' }], 8000)
  frame.addEventListener('load', () => bar.remove(), { once: true })
}

export const createBrowser = ({ online }: Pick<Ground, 'online'>, apps: Apps): Browser => ({
  open(into, start, reports = {}) {
    const page = into.ownerDocument
    const view = page.createElement('div')
    view.style.cssText = 'position: relative; height: 100%'
    into.replaceChildren(view)

    /** Where the user has been, the page in sight last; nothing stands for one that didn't say where it is. */
    const visited: (string | undefined)[] = []
    let frame: HTMLIFrameElement | undefined
    let origin = ''
    /** Until the page has come for which we asked; further ones are the user's way. */
    let isOurs = true
    let hasSpoken = false
    /** A notice stands in place of the page. */
    let isMissing = false

    function showFrame() {
      frame = page.createElement('iframe')
      frame.style.cssText = look
      view.replaceChildren(frame)
      return frame
    }

    function sayNoConnection() {
      isMissing = true
      showNoConnection(showFrame(), reload)
    }

    /** Each wish gets a new element: in the old one it would count as a step in the history of the phone's own browser. */
    function load(wish: string) {
      const address = outsideAddress(wish)
      if (!address) return
      // What is shown once more is no further step.
      if (visited[lastKnown()] === address.href) visited.length = lastKnown()
      visited.push(address.href)
      if (!online()) return sayNoConnection()

      const frame = showFrame()
      isOurs = true
      isMissing = false
      origin = address.origin
      // With an origin of its own a page has its storage, and can be told from others. It must never be the app's.
      const own = origin === location.origin ? '' : ' allow-same-origin'
      frame.setAttribute('sandbox', `allow-scripts allow-forms allow-popups${own}`)
      Object.assign(frame, { title: '网页', referrerPolicy: 'no-referrer', src: address.href })
      showProgress(view, frame)
      frame.addEventListener('load', () => {
        if (!isOurs && !hasSpoken) visited.push(undefined)
        isOurs = hasSpoken = false
        // A link led nowhere, and the browser has put a page of its own there.
        if (!online()) sayNoConnection()
      })
    }

    function returnTo(place: number) {
      const address = visited[place]
      if (!address) return false
      visited.length = place
      load(address)
      return true
    }

    const lastKnown = (before = visited.length) => visited.findLastIndex((address, i) => address && i < before)
    const reload = () => void returnTo(lastKnown())

    page.defaultView!.addEventListener('message', ({ source, data, origin }) => {
      if (!frame || source !== frame.contentWindow) return
      // Links of other apps open these, as they do on every phone.
      if (typeof data?.open === 'string') return void (!/^https?:/i.test(data.open) && apps.open(data.open))
      if (typeof data?.loaded !== 'string') return reports.message?.(data, origin)
      hasSpoken = true
      const isAgain = visited.at(-1) === data.loaded
      if (isOurs || isAgain) visited.pop()
      // The user may go on before the last picture is there.
      isOurs = false
      // What was asked for may lead to where the user is already.
      if (visited.at(-1) !== data.loaded) visited.push(data.loaded)
      reports.page?.({ address: data.loaded, title: String(data.title ?? '') })
    })
    load(start)

    return {
      get origin() {
        return origin
      },
      load,
      reload,
      connect: () => void (isMissing && reload()),
      back: () => returnTo(lastKnown(visited.length - 1)),
    }
  },
})
