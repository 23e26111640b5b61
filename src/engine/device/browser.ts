import { showNoConnection } from '../phone/no-connection'
import type { PhoneContext } from '../phone/world'
import type { Apps, Browser } from './types'
import { outsideAddress } from './outside'

const frameStyle = 'display: block; width: 100%; height: 100%; border: 0; background: #fff'

/** Shows a progress bar along the upper edge until the page has loaded. */
function showProgress(into: HTMLElement, frame: HTMLIFrameElement) {
  const bar = into.ownerDocument.createElement('i')
  bar.style.cssText = 'position: absolute; inset: 0 0 auto; height: 2px; background: #ff412a; transform-origin: 0 0'
  into.append(bar)
  bar.animate([{ scale: '0 1' }, { scale: '0.7 1', offset: 0.2 }, { scale: '0.95 1' }], 8000)
  frame.addEventListener('load', () => bar.remove(), { once: true })
}

export const createBrowser = ({ online }: Pick<PhoneContext, 'online'>, apps: Apps): Browser => ({
  open(into, start, reports = {}) {
    const page = into.ownerDocument
    const view = page.createElement('div')
    view.style.cssText = 'position: relative; height: 100%'
    into.replaceChildren(view)

    /**
     * The addresses that the user has visited, the current one last. `undefined` stands for a page that didn't report
     * its address.
     */
    const visited: (string | undefined)[] = []
    let frame: HTMLIFrameElement | undefined
    let origin = ''
    /**
     * True until the page has loaded that `load` was asked for. Pages that load after it were opened by the user,
     * through links.
     */
    let isRequested = true
    let hasReported = false
    /** A notice about the missing connection is shown in place of the page. */
    let isOffline = false

    function showFrame() {
      frame = page.createElement('iframe')
      frame.style.cssText = frameStyle
      view.replaceChildren(frame)
      return frame
    }

    function sayNoConnection() {
      isOffline = true
      showNoConnection(showFrame(), reload)
    }

    /**
     * Uses a new iframe for each address: in the old one each address would become a step in the browser's own history.
     */
    function load(url: string) {
      const address = outsideAddress(url)
      if (!address) return
      // Reloading the current page adds no step.
      if (visited[lastKnown()] === address.href) visited.length = lastKnown()
      visited.push(address.href)
      if (!online()) return sayNoConnection()

      const frame = showFrame()
      isRequested = true
      isOffline = false
      origin = address.origin
      // With `allow-same-origin` a page has its own storage and its messages carry its origin. The app's own origin
      // must never get this.
      const own = origin === location.origin ? '' : ' allow-same-origin'
      frame.setAttribute('sandbox', `allow-scripts allow-forms allow-popups${own}`)
      Object.assign(frame, { title: '网页', referrerPolicy: 'no-referrer', src: address.href })
      showProgress(view, frame)
      frame.addEventListener('load', () => {
        if (!isRequested && !hasReported) visited.push(undefined)
        isRequested = hasReported = false
        // The user followed a link without a connection, and the browser shows its own error page.
        if (!online()) sayNoConnection()
      })
    }

    function returnTo(index: number) {
      const address = visited[index]
      if (!address) return false
      visited.length = index
      load(address)
      return true
    }

    const lastKnown = (before = visited.length) => visited.findLastIndex((address, i) => address && i < before)
    const reload = () => void returnTo(lastKnown())

    page.defaultView!.addEventListener('message', ({ source, data, origin }) => {
      if (!frame || source !== frame.contentWindow) return
      // A link to another app, such as `weixin://`, opens that app.
      if (typeof data?.open === 'string') return void (!/^https?:/i.test(data.open) && apps.open(data.open))
      if (typeof data?.loaded !== 'string') return reports.message?.(data, origin)
      hasReported = true
      const isAgain = visited.at(-1) === data.loaded
      if (isRequested || isAgain) visited.pop()
      // The user may follow a link before the last picture has loaded, that is before `load` is fired.
      isRequested = false
      // The requested address may redirect to the page that the user is on already.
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
      connect: () => void (isOffline && reload()),
      back: () => returnTo(lastKnown(visited.length - 1)),
    }
  },
})
