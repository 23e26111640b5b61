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

/** What buyers say: their number, how many say what, and the comments themselves. */
export interface GoodsCommentList {
  total: number
  cate: { name: string; num: Value }[]
  comment: GoodsComment[]
}
