import type { Value } from '@/core'

/** A member whom the user has invited, and to whom they can send a text message. */
export interface Member {
  id: Value
  avatar: string
  username: string
  agent_now_name: string
  /** The colour of the level. */
  bg_color?: string
  /** Unix seconds. */
  reg_time: Value
  /** The number of members of the requested kind. */
  total?: Value
}

/** The fields with which the server finds members. */
export interface MemberQuery {
  /** The number of days of the period. Empty for all members. */
  day: string
  /** The index of the kind in `kinds`, plus 1. */
  type: number
}

export const periods = [5, 6, 7, 15, 30, 60].map((days) => `${days}天内`)

/** The kinds of members. The period doesn't matter for the first one, which has all members. */
export const kinds = ['所有直属会员', '新增会员', '有登录', '未登录', '有出单', '未出单']

/** The indexes of the chosen period and the chosen kind. */
export interface Choice {
  period: number
  kind: number
}

/** The texts for a choice. */
export const wordsFor = ({ period, kind }: Choice) => (kind === 0 ? [kinds[0]] : [periods[period], kinds[kind]])

export const fieldsFor = ({ period, kind }: Choice) => ({
  day: kind === 0 ? '' : periods[period].replace('天内', ''),
  type: kind + 1,
})
