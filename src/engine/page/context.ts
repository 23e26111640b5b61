import type { PageParams } from '.'
import type { Host, PageStart } from '../contract'

/**
 * Where this page stands. A document is loaded before it is known which page will run in it, so these are filled in when
 * the page starts: read them in functions, not while a module loads.
 */
export let engine: Host
export let winName = ''
export let frameName = ''
export let pageParam: object = {}
/** How far below the window's top edge the page begins, in pixels: 0, unless it is a frame below a header. */
export let frameTop = 0

export function beginPage(start: PageStart, host: Host) {
  engine = host
  winName = start.window
  frameName = start.frame
  pageParam = start.pageParam
  frameTop = start.top ?? 0
}

/** What the page was opened with, as its folder declares it. Code that several pages share names all of them. */
export const paramOf = <Route extends keyof PageParams>(..._routes: [Route, ...Route[]]) =>
  pageParam as PageParams[Route]
