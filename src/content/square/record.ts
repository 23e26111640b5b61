import type { Value } from '@/core'
import type { TaobaoGoods } from '../goods'

/** A post on the order square, in which a user shows something that they have bought. */
export interface ShowOffPost {
  id: Value
  user_img: string
  username: string
  /** Seconds. */
  create_time: Value
  content: string
  image: string[] | null
  /** How many times the post was viewed. */
  fabulous: Value
  /** 1: the user likes the post. */
  praise: Value
  goods: TaobaoGoods | null
}

export interface ShowOffComment {
  id: Value
  avatar: string
  username: string
  /** Seconds. */
  create_time: Value
  content: string
}
