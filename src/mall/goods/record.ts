import type { GoodsRecord, Value } from '@/core'

/** Where the user came upon goods: a live broadcast or a short video, whose anchor is credited with the sale. */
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

/** What the page about goods of the mall is opened with: the card that was tapped. */
export interface MallGoodsCard extends MallGoods, Partial<SalesContext> {
  id: Value
}

interface GoodsReview {
  u_img?: string
  username?: string
  comment?: string
  /** A list, or one text with commas. */
  image?: string[] | string
}

/** Goods of the mall or of a shop nearby, as far as their card or the server has told. */
export interface MallGoods extends GoodsRecord {
  id?: Value
  /** 1: on sale. */
  status?: Value
  image?: string[]
  stock?: Value
  /** The names of what there is to choose, each with its values; empty without a choice. */
  attr?: string[][]
  /** What the user's own shop adds to the price. */
  shareMake?: Value
  /** The member level that comes with these goods; only the absence of a value means ordinary goods. */
  buy_upgrade?: Value | null
  /** 1: only for members from `levelName` on; `quanxian` tells whether the user is one. */
  xianzhi?: Value
  quanxian?: Value
  levelName?: string
  /** 1: nobody may buy more than `quota`; `buyTime` is what the user has left. */
  purchaseLimitation?: Value
  quota?: Value
  buyTime?: Value
  /** 1: the store has a coupon for them. */
  coupon?: Value
  least_price?: Value
  offset_price?: Value
  store_id?: Value
  shop_score?: Value
  /** The seller's words. */
  info?: string
  goods_postage?: { province?: string; info?: string }
  /** The latest review and the number of all, or all of them. */
  comment?: GoodsReview | GoodsReview[] | ''
  comment_num?: Value
  /** Markup, written as entities. */
  describe?: string
  isFavorite?: Value
  /** 1: the user sells them in a live room. */
  isAnchor?: Value
}

/** What the variant picker tells of a choice. */
export interface VariantChoice {
  /** One value for each group, in their order. */
  attr: string[]
  /** The values that were tapped, in words: `颜色:红;尺码:L;` */
  fullAttr: string
  price: Value
  stock: Value
  commission: Value
  commission_sub: Value
}
