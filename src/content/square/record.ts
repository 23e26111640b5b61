import type { Value } from '@/core'
import type { TaobaoGoods } from '../goods'

/** What somebody shows on the square of something that they bought. */
export interface ShowOffPost {
  id: Value
  user_img: string
  username: string
  /** Seconds. */
  create_time: Value
  content: string
  image: string[] | null
  /** How often it was looked at. */
  fabulous: Value
  /** Whether the user likes it. */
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
