import { isItemShown, isOn, type GoodsRecord, type ReviewSwitches, type RouteRecord, type Value } from '@/core'

/** How a list looks: the settings of a page design's list module, or a fixed record of the page. */
export interface ListStyle {
  /** 0 or the empty text: two cards in a row. */
  isheng?: Value
  /** The name of the layout. */
  liststyle?: string
  couponstyle?: string
  couponcolor?: string
  pricecolor?: string
  expensecolor?: string
  expensebg_color?: string
  upgradecolor?: string
  upgradebg_color?: string
  /** Style of the platform's logo before the title. */
  shopstyle?: string
  /** Follows the title in some layouts. */
  show?: string
  buycolor?: string
  /** 1: adverts stand among the goods, `adgoods` goods apart. */
  adswitch?: Value
  adgoods?: Value
  /** The adverts for lists of two cards a row, and of one. */
  adinfo?: Partial<Record<number, { list?: Advert[] }>>
}

export interface Advert extends ReviewSwitches {
  imgurl: string
  route: RouteRecord
}

export const isInPairs = ({ isheng }: ListStyle) => isheng === '' || String(isheng) === '0'

/**
 * The adverts of a list by their position in it. They depend on the style alone, so each stays where it is however the
 * list grows or loads anew.
 */
export function advertsOf(style: ListStyle): Map<number, Advert> {
  const apart = style.adgoods === undefined ? NaN : Number(style.adgoods) + 1
  const adverts = style.adinfo?.[isInPairs(style) ? 0 : Number(style.isheng ?? 1)]?.list ?? []
  if (!isOn(style.adswitch) || Number.isNaN(apart)) return new Map()
  return new Map(adverts.map((advert, order) => [(order + 1) * apart - 1, advert]))
}

export const isAdvert = (cell: GoodsRecord | Advert): cell is Advert => 'imgurl' in cell

/** An advert may be kept from those who review the app for one of its systems. */
export const isHiddenAdvert = (cell: GoodsRecord | Advert) => isAdvert(cell) && !isItemShown(cell)
