import type { RouteRecord, Value } from '@/core'

/** A tab of a home window, from the last module of its design. */
export interface TabItem {
  imgurl: string
  imgurlTwo: string
  text: string
  color: string
  selectColor: string
  /** `headType` is the layout of the header for this tab. With 0 the page begins at the top of the window. */
  route: RouteRecord & { name: string; url: string; headType?: Value }
}
