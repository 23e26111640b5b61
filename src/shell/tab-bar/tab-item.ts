import type { RouteRecord, Value } from '@/core'

/** One tab of a home window, as the last module of its design has it. */
export interface TabItem {
  imgurl: string
  imgurlTwo: string
  text: string
  color: string
  selectColor: string
  /** `headType` names the layout of the header over this tab; 0 lets its page begin at the window's top. */
  route: RouteRecord & { name: string; url: string; headType?: Value }
}
