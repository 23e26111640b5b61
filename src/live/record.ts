import type { Value } from '@/core'

/** Goods of the mall, as they are sold in live rooms and short videos. */
export interface LiveGoods {
  goods_id: Value
  title: string
  img: string
  shop_name?: string
  store_id?: Value
  /** The present price. */
  discount_price: Value
  /** The former price. */
  price?: Value
  /** The number sold within a month. */
  volume?: Value
  /** The anchor's commission for a sale. */
  promotion?: Value
  /** The current user's commission for a sale. */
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
  /** The number of the room for users. */
  roomID: Value
  /** The id of the room's group at the messaging service. */
  groupid: string
  /** The address of the picture. */
  bourl?: string
  views_number: Value
  /** The number of likes. */
  give_up: Value
  now_goods: LiveGoods | ''
  goods_info: LiveGoods[]
  goods_data: Value[]
  /** The amount of all sales. */
  pay_price: Value
  order_num: Value
  /** The anchor's commission. */
  commission: Value
  /** The number of viewers in total. */
  watch_num?: Value
  /** The most viewers at one time. */
  max_num?: Value
  /** The number of new followers. */
  newfans_num?: Value
}
