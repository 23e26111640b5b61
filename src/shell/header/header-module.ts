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

/** The first module of a home page's design. It has the settings of the header. */
export interface HeaderModule extends Omit<PageModule, 'private' | 'public' | 'dataset'> {
  private: {
    /** The number of the layout, 1 to 6. */
    headerSearch?: Value
    title?: string
    titleimg?: string
    headerNotice?: Value
    headerCate?: Value
    /** The page that the window shows if it has no tab bar. */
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

/**
 * Whether a tab's page begins below the header. `headType` is the header's layout for this tab. Without one the page
 * begins at the top of the window.
 */
export const isBelowHeader = (headType: unknown) => !['0', '', 'undefined', 'null'].includes(String(headType))
