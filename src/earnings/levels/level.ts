import type { Value } from '@/core'

/** One of the levels that the server lists. */
export interface Level {
  id: Value
  name: string
  /** Its position among all levels. Some endpoints don't send it. */
  grade?: Value
}

/** The user, as the header of each level's page shows them. */
export interface CurrentUser {
  avatar?: string
  username?: string
  levelName?: string
}

export interface LevelParams {
  list: Level
  index: number
  user: CurrentUser
  ismall: Value
}

type Figures = Partial<Record<string, Value>>

/** The conditions for a level, and its price. */
export interface Rule {
  condition?: Partial<Record<'one' | 'two' | 'three', Value>>
  /**
   * Numbers of fans. `zhi`: fans whom the user has invited. `fei`: the other fans. `zhigrade` and `feigrade` say how
   * many of them need a certain level.
   */
  one?: Figures
  /** Orders, earnings and sales. */
  two?: Figures
  /** The price of the level for each period. */
  three?: Figures
  /** The usual price for each period. */
  former?: Figures
  prompt?: string
  content?: string
}

/** How far the user has met the conditions. */
export interface Progress {
  one?: Figures
  two?: Figures
}

export interface LevelDetails {
  rule?: Rule
  info?: Progress
  right_image?: string
  is_mall_buyupgrade?: Value
}
