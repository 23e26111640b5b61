import type { Value } from '@/core'

/** Goods of the mall, as they are sold in live rooms and short videos. */
export interface LiveGoods {
  goods_id: Value
  title: string
  img: string
  shop_name?: string
  store_id?: Value
  /** The price, and the former price. */
  discount_price: Value
  price?: Value
  /** The number sold within a month. */
  volume?: Value
  /** The anchor's commission for a sale, and that of the current user. */
  promotion?: Value
  commission?: Value
}

/**
 * The states of a live room. The server sends 0 to 3, the others are set by the app while the user watches. `failed`:
 * the picture has stopped. `silent`: the viewer's own connection is lost.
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
  /** 0 while the broadcast is on air. `length_time` is empty then. */
  end_time: number
  length_time: number | ''
  /** One of `liveStates`. */
  status?: Value
  /** The number of the room for users, and the id of its group at the messaging service. */
  roomID: Value
  groupid: string
  /** The address of the picture. */
  bourl?: string
  views_number: Value
  /** The number of likes. */
  give_up: Value
  now_goods: LiveGoods | ''
  goods_info: LiveGoods[]
  goods_data: Value[]
  /** The sales: payments, number of orders, and the anchor's commission. */
  pay_price: Value
  order_num: Value
  commission: Value
  /** The number of viewers in total, the most at one time, and the new followers. */
  watch_num?: Value
  max_num?: Value
  newfans_num?: Value
}
