import type { PageParams } from '.'
import type { Host, PageStart } from '../contract'

/**
 * The identity of this page. Documents are loaded before it is known which page will run in them. So these variables are set
 * when the page starts: read them in functions, not while a module loads.
 */
export let engine: Host
export let winName = ''
export let frameName = ''
export let pageParam: object = {}
/** The distance between the upper edges of window and page, in pixels. 0, except for frames below a header. */
export let frameTop = 0

export function beginPage(start: PageStart, host: Host) {
  engine = host
  winName = start.window
  frameName = start.frame
  pageParam = start.pageParam
  frameTop = start.top ?? 0
}

/** Names the page. Screen readers tell the pages of the phone apart by the names of their frames. */
export function setTitle(title: string) {
  document.title = title
  window.frameElement?.setAttribute('aria-label', title)
}

/**
 * The parameters with which the page was opened, typed by its route. Code that several pages share names all their
 * routes.
 */
export const paramOf = <Route extends keyof PageParams>(..._routes: [Route, ...Route[]]) =>
  pageParam as PageParams[Route]
