import type { Value } from '@/core'

export interface GoodsComment {
  avatar: string
  username: string
  content: string
  images: string[]
  /** In Unix seconds. */
  time?: Value
  /** The variant that was bought. */
  attr?: string
}

/** The comments of the goods: `total` is their number, `cate` the tags with the number of comments for each. */
export interface GoodsCommentList {
  total: number
  cate: { name: string; num: Value }[]
  comment: GoodsComment[]
}
