import type { ReviewSwitches, RouteRecord, Value } from '@/core'
import type { Corner } from '../details/design'

export interface Advert extends ReviewSwitches {
  imgurl?: string
  route: RouteRecord
}

/** The look of the adverts in a page design. Lengths are hundredths of a rem. */
export interface AdvertDesign {
  /** By the platform or the category that the page shows. */
  advert?: Partial<Record<string, Advert[]>>
  /** 1: adverts are cards, and these corners are rounded. Otherwise they reach from edge to edge. */
  cardType?: Value
  radius?: Corner[]
  /** The width of an advert divided by its height. */
  imgh?: Value
  margin_top?: Value
  margin_bottom?: Value
  padding_top?: Value
  padding_bottom?: Value
  out_background?: string
}
