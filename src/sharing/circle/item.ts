import { platforms, type Value } from '@/core'

interface Post {
  id: number
  /** Unix seconds. */
  create_time: number
}

/** A post about one goods. */
export interface Material extends Post {
  group_id: ''
  /** Whoever posts; the editorial office has neither. */
  avatar: string
  name: string
  copywriting: string
  /** What the poster writes below, with room for the code of the goods. */
  comment: string
  /** 1: the user has planted it. */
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

  /* What the app has asked for since the list came; it is asked for once. */

  /** The bare code of the goods. */
  taokeys?: string
  /** The comment with the code in it. */
  taocomtent?: string
  /** By what others buy: a link, for Taobao a code among a few words. */
  url?: string
}

/** A few lines on what is cheap just now. */
export interface Report extends Post {
  group_id: Value
  /** The platform of all lines, as endpoints call it. */
  shop_type: string
  img: string[]
  goods_ids: Value[]
  /** Their texts may hold markup. A line with an id has goods to buy. */
  content: { text: string; id: Value; supplierId: Value }[]

  /** By what others buy the goods of all lines. */
  keysLink?: string
}

/** A post of share material. */
export type CircleItem = Material | Report

export const isReport = (post: CircleItem): post is Report => Boolean(post.group_id)

/** The platform of the goods, as endpoints call it. */
export const typeOf = ({ shop_type }: Material) => platforms[shop_type]?.type ?? 'tb'

/** Taobao's goods are bought by a code, those of others by a link. */
export const hasCode = (post: Material) => typeOf(post) === 'tb'
