import { topicLink, type Value } from '@/core'
import type { Plain } from '@/engine/page'

/** The parameters of a web page's window. */
export interface WebParam extends Plain {
  /** The address, or the id of an activity for which the server has the address. */
  url?: string
  title?: string
  /**
   * - `default`
   * - `tengxun`: the back arrow returns to the page before.
   * - `checkcoupon`: like `tengxun`, and goods of the page open in the app.
   * - `365zozediv`: the server has the address; `url` is its id.
   * - `baichuan`: has no address.
   */
  urlType?: string
  /** The platform, `renwu` for the task channel, or one of the task walls. */
  type?: string
  /** The id of a page design. The window takes its title and the colours of its header. */
  id?: Value
  /** 3: the page shows a topic, and `param` says which one. */
  moduleName?: Value
  param?: Plain
  /** 1: the page is an activity of a platform. */
  isActivities?: Value
  linkType?: Value
  /** The window closes when the user returns from the platform's app. */
  ispddDetail?: boolean
  /** The styles of the header. */
  styleObject?: Plain
}

/** Makes an ordinary page of a topic: its address gets `param`. */
export const readParam = (param: WebParam): WebParam =>
  param.url && Number(param.moduleName) === 3 && param.param
    ? { ...param, url: topicLink(param.url, param.param), urlType: 'default' }
    : param
