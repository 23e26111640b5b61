import { topicLink, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** What the window of a web page is opened with. */
export interface WebParam extends Plain {
  /** The link, or the number of an activity that the server turns into one. */
  url?: string
  title?: string
  /** `default`, `tengxun` (goes back within the page), `checkcoupon` (that, and knows goods), `365zozediv` or `baichuan`. */
  urlType?: string
  /** The platform, `renwu` for the task channel, or one of the task walls. */
  type?: string
  /** A page design whose header the window takes. */
  id?: Value
  /** A topic written as a web page: `moduleName` 3 with `param`. */
  moduleName?: Value
  param?: Plain
  /** 1: an activity of a platform. */
  isActivities?: Value
  linkType?: Value
  /** The window closes when the user returns from the platform's app. */
  ispddDetail?: boolean
  /** The look of the header. */
  styleObject?: Plain
}

/** A topic is an ordinary page as soon as its address says what it is about. */
export const readParam = (param: WebParam): WebParam =>
  param.url && Number(param.moduleName) === 3 && param.param
    ? { ...param, url: topicLink(param.url, param.param), urlType: 'default' }
    : param
