import type { Value } from '@/core'
import type { LiveGoods } from './record'

export interface ShortVideoComment {
  avatar: string
  username: string
  /** The text of the comment. */
  count: string
}

/** A short video that an anchor has published. Times are in seconds. */
export interface ShortVideoRecord {
  id: Value
  /** The anchor's id. */
  aid: Value
  /** 1: the video is shown with the anchor's shop as its author, otherwise with the anchor. */
  type: Value
  avatar: string
  username: string
  shop_logo?: string
  shop_name?: string
  title: string
  intro: string
  /** The cover. */
  img: string
  /** The first picture of the video. */
  video_img: string
  video: string
  cid: Value
  cid_name: string
  length_time: Value
  likes_num: Value
  watch_num: Value
  /** The latest comments. Records in lists have only a few of them. */
  comment?: ShortVideoComment[] | null
  comment_num?: Value
  /** 1: the user follows the anchor. */
  isatt?: Value
  goods_info: LiveGoods[]
  /** 0: refused, 1: waits for its review, 2: published, 3: withdrawn. */
  status?: Value
  create_time: Value
  /** The amount of all sales. */
  pay_price?: Value
  order_num?: Value
  /** The anchor's commission. */
  commission?: Value
}

export const countComments = ({ comment, comment_num }: Pick<ShortVideoRecord, 'comment' | 'comment_num'>) =>
  Number(comment_num ?? comment?.length ?? 0)
