import type { Value } from '@/core'

/** Somebody whom the user invited and can write to. */
export interface Member {
  id: Value
  avatar: string
  username: string
  agent_now_name: string
  /** The colour of the level. */
  bg_color?: string
  /** Seconds. */
  reg_time: Value
  /** How many members there are of the kind that was asked for. */
  total?: Value
}

/** What tells the members of a kind, as the server is asked for them. */
export interface MemberQuery {
  /** How many days back, or the empty text for members of all days. */
  day: string
  /** The place of the kind in `kinds`, from 1. */
  type: number
}

export const periods = [5, 6, 7, 15, 30, 60].map((days) => `${days}天内`)

/** The first is for all members, whatever the period. */
export const kinds = ['所有直属会员', '新增会员', '有登录', '未登录', '有出单', '未出单']

/** The chosen rows of both. */
export interface Choice {
  period: number
  kind: number
}

/** The words for a choice. */
export const wordsFor = ({ period, kind }: Choice) => (kind === 0 ? [kinds[0]] : [periods[period], kinds[kind]])

export const fieldsFor = ({ period, kind }: Choice) => ({
  day: kind === 0 ? '' : periods[period].replace('天内', ''),
  type: kind + 1,
})
