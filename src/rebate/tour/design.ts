import type { PageModule, ReviewSwitches, RouteRecord, Value } from '@/core'
import type { Plain } from '@/engine/page'
import type { BannerSettings, ListStyle } from '@/kit'
import type { RebateShop } from '../shops/shops'

/* The operator's design of a page with rebate shops: a banner, and tabs with shops and goods. */

export interface BannerModule extends PageModule {
  private: BannerSettings & {
    /** 2: the banner has a background that changes with its slides. */
    headnav?: Value
    /** 2: the background has pictures of its own. */
    lunboType?: Value
  }
  dataset: (ReviewSwitches & { imgurl?: string; imgurlTwo?: string; route?: RouteRecord })[]
}

export interface TourShop extends Omit<RebateShop, 'plan_id'> {
  id?: Value
}

interface TourTab {
  name: string
  list: TourShop[]
  /** The look of the goods, and how to load them. The second entry of `parameter` is used. */
  private: ListStyle & { goodsdata?: { url?: string; parameter?: Plain[] } }
}

interface ListModule extends PageModule {
  private: {
    color?: string
    /** 1: there are goods below the shops. */
    islist?: Value
  }
  cate: TourTab[]
}

/** The module at this index, if it has this name. */
const moduleAt = <M extends PageModule>(design: PageModule[], index: number, name: string) =>
  design[index]?.moduleName === name ? (design[index] as M) : undefined

export const bannerOf = (design: PageModule[]) => moduleAt<BannerModule>(design, 0, 'RebateBanner')
export const listOf = (design: PageModule[]) => moduleAt<ListModule>(design, 1, 'RebateList')
