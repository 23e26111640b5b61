import { platforms, type Value } from '@/core'

interface Post {
  id: number
  /** Unix seconds. */
  create_time: number
}

/** A post about one product. */
export interface Material extends Post {
  group_id: ''
  /** The picture of the author. Empty for posts of the editors. */
  avatar: string
  /** The name of the author. Empty for posts of the editors. */
  name: string
  copywriting: string
  /** The comment below the post, with a placeholder for the code of the goods. */
  comment: string
  /** 1: the user has planted the post, to find it again. */
  isatt: Value
  species_num: number
  share_num: number
  /** The letter of the platform. */
  shop_type: string
  goods_id: string
  title: string
  img: string
  goods_image: string[]
  discount_price: Value
  coupon_price: Value
  commission: Value
  video_url: string
  video_img: string

  /* The following fields aren't part of the list. The app loads each of them once, when it is needed. */

  /** The code of the goods alone. */
  taokeys?: string
  /** The comment with the code in it. */
  taocomtent?: string
  /** The text with which other people buy the goods: a link, or for Taobao goods a sentence with a code. */
  url?: string
}

/** A post about goods that are cheap at the moment. */
export interface DealsPost extends Post {
  group_id: Value
  /** The platform of the goods in all lines, as endpoints name it. */
  shop_type: string
  img: string[]
  goods_ids: Value[]
  /** The lines. Their texts may contain markup. A line with an id has goods to buy. */
  content: { text: string; id: Value; supplierId: Value }[]

  /** The links or codes with which other people buy the goods of all lines. */
  keysLink?: string
}

/** A post of share material. */
export type CircleItem = Material | DealsPost

export const isDealsPost = (post: CircleItem): post is DealsPost => Boolean(post.group_id)

/** The platform of the goods, as endpoints name it. */
export const typeOf = ({ shop_type }: Material) => platforms[shop_type]?.type ?? 'tb'

/** Taobao's goods are bought with a code, those of other platforms with a link. */
export const hasCode = (post: Material) => typeOf(post) === 'tb'
