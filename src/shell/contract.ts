import type { RouteRecord, Value } from '@/core'

declare module '@/engine/page' {
  interface PageParams {
    'activity/special': { title?: string }
    /** Where the home page begins and how high it is, in pixels. */
    'index/alert': { headerHeight: number; winHeight: number }
    'index/custom': { id?: Value; type?: Value; title?: string; bodybgColor?: string }
    'index/home': None
    'index/index': None
    'index/user': None
    'index/welcome': { img: string; route?: RouteRecord | ''; waitTime?: number }
    'layer/user-privacy': None
    'welcome/index': None
    'welcome/index-frame': { img: string }
    'welcome/start': { img: string }
    'welcome/step': { numType?: number }
    'welcome/wifi': None
  }
  interface Events {
    /** The tab that the user has turned to. */
    lastRootFrame: { lastRootFrame: string }
    /** The home page is far down, or near its top again. */
    vmToTopTrue: undefined
    vmToTopFalse: undefined
    backTopTrue: undefined
    hidenAlert: undefined
    blockAlert: undefined
  }
}
