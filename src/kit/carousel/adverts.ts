import type { ReviewSwitches, RouteRecord, Value } from '@/core'
import type { Corner } from '../details/design'

export interface Advert extends ReviewSwitches {
  imgurl?: string
  route: RouteRecord
}

/** How a page design wants its adverts. Lengths are hundredths of a rem. */
export interface AdvertDesign {
  /** By what the page shows: a platform, a category. */
  advert?: Partial<Record<string, Advert[]>>
  /** 1: adverts are cards, with these corners rounded; otherwise they reach from edge to edge. */
  cardType?: Value
  radius?: Corner[]
  /** Width of an advert in parts of its height. */
  imgh?: Value
  margin_top?: Value
  margin_bottom?: Value
  padding_top?: Value
  padding_bottom?: Value
  out_background?: string
}
