import type { Value } from '@/core'

/** A buyer's comment with its goods. */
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
  /** The merchant's reply. Empty if there is none. */
  deep?: Value
}

/** Whether the goods of the comment still exist. */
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
