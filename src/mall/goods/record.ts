import type { GoodsRecord, Value } from '@/core'

/** The live broadcast or the short video from which the user opened the goods. Its anchor is credited with the sale. */
export interface SalesContext {
  aid: string
  sessionId: string
  videoId: string
}

export const contextOf = ({ aid = '', sessionId = '', videoId = '' }: Partial<SalesContext>): SalesContext => ({
  aid,
  sessionId,
  videoId,
})

/** The parameters of the mall's goods page: the record of the tapped card. */
export interface MallGoodsCard extends MallGoods, Partial<SalesContext> {
  id: Value
}

interface GoodsReview {
  u_img?: string
  username?: string
  comment?: string
  /** A list, or a text with commas. */
  image?: string[] | string
}

/** Goods of the mall or of a local shop with all details. Cards know only some of the fields. */
export interface MallGoods extends GoodsRecord {
  id?: Value
  /** 1: on sale. */
  status?: Value
  /** More pictures. Goods on the card of a store have only one, as a text. */
  image?: string[] | string
  stock?: Value
  /** The groups of variants. Each has its name first, and then its values. Empty if there are no variants. */
  attr?: string[][]
  /** What the user's small shop adds to the price. */
  shareMake?: Value
  /**
   * The member level that the buyer gets with these goods. Ordinary goods have `null` or `undefined`; 0 is a level,
   * too.
   */
  buy_upgrade?: Value | null
  /** 1: only for members from `levelName` on. */
  xianzhi?: Value
  /** Whether the user is one of these members. */
  quanxian?: Value
  levelName?: string
  /** 1: each user may buy `quota` pieces. */
  purchaseLimitation?: Value
  quota?: Value
  /** How many pieces the user may still buy. */
  buyTime?: Value
  /** 1: the store offers a coupon for these goods. */
  coupon?: Value
  least_price?: Value
  offset_price?: Value
  store_id?: Value
  shop_score?: Value
  /** The seller's recommendation. */
  info?: string
  goods_postage?: { province?: string; info?: string }
  /** The latest review, or all reviews. */
  comment?: GoodsReview | GoodsReview[] | ''
  comment_num?: Value
  /** Escaped HTML. */
  describe?: string
  isFavorite?: Value
  /** 1: the user has collected these goods for their live room. */
  isAnchor?: Value
}

/** The answer of the popup in which the user chooses a variant. */
export interface VariantChoice {
  /** The chosen value of each group. */
  attr: string[]
  /** The chosen values as a text: `颜色:红;尺码:L;` */
  fullAttr: string
  price: Value
  stock: Value
  commission: Value
  commission_sub: Value
}
