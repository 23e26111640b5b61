import type { PageModule, ReviewSwitches, RouteRecord, Value } from '@/core'
import type { Plain } from '@/engine/page'
import type { BannerSettings, ListStyle } from '@/kit'
import type { RebateShop } from '../shops/shops'

/* What the operator lays out of a page with outside shops: a banner, and tabs with shops and goods. */

export interface BannerModule extends PageModule {
  private: BannerSettings & {
    /** 2: a ground behind the banner turns with it. */
    headnav?: Value
    /** 2: the ground shows pictures of its own. */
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
  /** How its goods look, and where they come from: the second set of fields is the one. */
  private: ListStyle & { goodsdata?: { url?: string; parameter?: Plain[] } }
}

interface ListModule extends PageModule {
  private: {
    color?: string
    /** 1: goods stand below the shops. */
    islist?: Value
  }
  cate: TourTab[]
}

/** The module of this kind, where it has its place. */
const moduleAt = <M extends PageModule>(design: PageModule[], place: number, name: string) =>
  design[place]?.moduleName === name ? (design[place] as M) : undefined

export const bannerOf = (design: PageModule[]) => moduleAt<BannerModule>(design, 0, 'RebateBanner')
export const listOf = (design: PageModule[]) => moduleAt<ListModule>(design, 1, 'RebateList')
