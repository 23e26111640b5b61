import type { Value } from '@/core'

/** What a buyer wrote, with the goods that it is about. */
export interface GoodsComment {
  id?: Value
  goods_id?: Value
  u_img?: string
  username: string
  grade: Value
  create_time: Value
  comment: string
  image?: string[]
  img?: string
  title?: string
  attr?: string
  discount_price?: Value
  /** The merchant's answer; empty while there is none. */
  deep?: Value
}

/** Goods that are gone leave nothing to show but words. */
export const hasGoods = ({ img, title, discount_price: price }: GoodsComment) => Boolean(img || title || price)

const blank = '\u3000'

export const sampleComment: GoodsComment = {
  username: blank,
  grade: 5,
  create_time: 0,
  comment: blank,
  title: blank,
  discount_price: 0,
  deep: ' ',
}
