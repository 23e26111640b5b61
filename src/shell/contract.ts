import type { RouteRecord, Value } from '@/core'

declare module '@/engine/page' {
  interface PageParams {
    'activity/special': { title?: string }
    /** The top edge and the height of the home page, in pixels. */
    'index/alert': { headerHeight: number; winHeight: number }
    'index/custom': { id?: Value; type?: Value; title?: string; bodybgColor?: string }
    'index/home': None
    'index/index': None
    'index/user': None
    'index/welcome': { img: string; route?: RouteRecord | ''; waitTime?: number }
    'layer/user-privacy': None
    'welcome/index': None
    'welcome/index-frame': { img: string; text: string }
    'welcome/start': { img: string; text: string }
    'welcome/step': { numType?: number }
    'welcome/wifi': None
  }
  interface Events {
    /** The user has opened this tab of the main window. */
    lastRootFrame: { lastRootFrame: string }
    /** The home page was scrolled far down, or back to the top. */
    vmToTopTrue: undefined
    vmToTopFalse: undefined
    backTopTrue: undefined
    hidenAlert: undefined
    blockAlert: undefined
  }
}
