import type { Value } from '@/core'

/** Goods of the mall, as they are sold in live rooms and short videos. */
export interface LiveGoods {
  goods_id: Value
  title: string
  img: string
  shop_name?: string
  store_id?: Value
  /** What they cost, and what they did before. */
  discount_price: Value
  price?: Value
  /** Sold within a month. */
  volume?: Value
  /** What the anchor gets for a piece, and what the user who asks would get. */
  promotion?: Value
  commission?: Value
}

/**
 * What the room of an anchor shows its viewers: 0 to 3 come from the server, the others happen while one looks. Of
 * `silent` the viewer's own connection is to blame.
 */
export const liveStates = { never: 0, onAir: 1, over: 2, away: 3, banned: 4, failed: 5, silent: 6 }

/** A broadcast, with the room of its anchor. Times are in seconds. */
export interface LiveRecord {
  id: Value
  /** The anchor's id. */
  aid: Value
  username: string
  avatar: string
  fans_num?: Value
  /** 1: the user follows the anchor. */
  isatt?: Value
  title: string
  img: string
  cid_name?: string
  start_time: number
  /** 0 while it is on air; then `length_time` is empty. */
  end_time: number
  length_time: number | ''
  /** One of `liveStates`. */
  status?: Value
  /** How users know the room, and the group in which it talks. */
  roomID: Value
  groupid: string
  /** Where the picture comes from. */
  bourl?: string
  views_number: Value
  /** Likes. */
  give_up: Value
  now_goods: LiveGoods | ''
  goods_info: LiveGoods[]
  goods_data: Value[]
  /** What came of it: sums, orders, and what the anchor gets for them. */
  pay_price: Value
  order_num: Value
  commission: Value
  /** Who came in all, the most at one time, and who follows the anchor since. */
  watch_num?: Value
  max_num?: Value
  newfans_num?: Value
}
