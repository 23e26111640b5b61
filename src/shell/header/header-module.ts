import { isOn, type PageModule, type RouteRecord, type Value } from '@/core'

export interface HeaderIcon {
  img: string
  route: RouteRecord
}

export interface Category {
  text: string
  imgurl?: string
  route: RouteRecord
}

/** The first module of a home page's design: it drives the header, the way a design's maker set it up. */
export interface HeaderModule extends Omit<PageModule, 'private' | 'public' | 'dataset'> {
  private: {
    /** Which of the six layouts. */
    headerSearch?: Value
    title?: string
    titleimg?: string
    headerNotice?: Value
    headerCate?: Value
    /** What the window shows when it has no tab bar. */
    route?: RouteRecord
  }
  public: {
    fontcolor?: string
    bgcolorl?: string
    bgcolorr?: string
    bgimg?: string
    deg?: Value
    headerbgtype?: Value
  }
  steps?: { img?: string; topclick?: RouteRecord }
  header?: { iconl?: HeaderIcon[]; iconr?: HeaderIcon[] }
  search?: { keywords?: string; radius?: Value; bgcolor?: string; fontcolor?: string }
  cate?: { bgcolorl?: string; bgcolorr?: string; deg?: Value; fontcolor?: string; bordercolor?: string }
  dataset: Category[]
}

export const hasCategories = (header: HeaderModule) => isOn(header.private.headerCate)
export const hasNotice = (header: HeaderModule) => isOn(header.private.headerNotice)

/** The header over which a tab page lies, rather than below it, has no layout of its own. */
export const isBelowHeader = (headType: unknown) => !['0', '', 'undefined', 'null'].includes(String(headType))
