import type { Value } from '@/core'

/** One of the levels that the server lists. */
export interface Level {
  id: Value
  name: string
  /** Its position among all levels, where the server tells it. */
  grade?: Value
}

/** The user as the head of each level shows them. */
export interface Member {
  avatar?: string
  username?: string
  levelName?: string
}

export interface LevelParams {
  list: Level
  index: number
  user: Member
  ismall: Value
}

type Figures = Partial<Record<string, Value>>

/** What a level asks for. */
export interface Rule {
  condition?: Partial<Record<'one' | 'two' | 'three', Value>>
  /** Fans, by `zhi` whom the user invited and by `fei` the others; each with how many of them have a level. */
  one?: Figures
  /** Orders, earnings and sales. */
  two?: Figures
  /** What the level costs, by term. */
  three?: Figures
  /** What the same time costs otherwise. */
  former?: Figures
  prompt?: string
  content?: string
}

/** How far the user has come. */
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
