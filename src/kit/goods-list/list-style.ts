import { isItemShown, isOn, type GoodsRecord, type ReviewSwitches, type RouteRecord, type Value } from '@/core'

/** The look of a list. It comes from a page design, or is fixed by the page. */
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
  /** The style of the platform's logo before the title. */
  shopstyle?: string
  /** A text that follows the title in some layouts. */
  show?: string
  buycolor?: string
  /** 1: shows adverts in the list. */
  adswitch?: Value
  /** The number of goods between two adverts. */
  adgoods?: Value
  /** The adverts by the number of cards in a row: 0 for two cards, 1 for one. */
  adinfo?: Partial<Record<number, { list?: Advert[] }>>
}

export interface Advert extends ReviewSwitches {
  imgurl: string
  route: RouteRecord
}

export const isInPairs = ({ isheng }: ListStyle) => isheng === '' || String(isheng) === '0'

/**
 * The adverts of a list by their positions in it. These depend only on the style, so that adverts stay in place when
 * the list grows or loads again.
 */
export function advertsOf(style: ListStyle): Map<number, Advert> {
  const apart = style.adgoods === undefined ? NaN : Number(style.adgoods) + 1
  const adverts = style.adinfo?.[isInPairs(style) ? 0 : Number(style.isheng ?? 1)]?.list ?? []
  if (!isOn(style.adswitch) || Number.isNaN(apart)) return new Map()
  return new Map(adverts.map((advert, order) => [(order + 1) * apart - 1, advert]))
}

export const isAdvert = (cell: GoodsRecord | Advert): cell is Advert => 'imgurl' in cell

/** The operator can hide an advert while an app store reviews the app. */
export const isHiddenAdvert = (cell: GoodsRecord | Advert) => isAdvert(cell) && !isItemShown(cell)
