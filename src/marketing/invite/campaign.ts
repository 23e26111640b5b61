import type { Value } from '@/core'
import { maskedName } from '@/kit'

/** Three rewards for each fan: for their first order, for their shopping in all, and when they bring fans themselves. */
export interface InviteeRecord {
  i_username: string
  i_avatar: string
  /** Unix seconds. */
  create_time: Value
  activ_prize?: Value
  activ_prize_type?: Value
  shop_prize?: Value
  shop_prize_type?: Value
  meet_prize?: Value
  meet_prize_type?: Value
}

interface CampaignBase {
  img?: string
  bg_one?: string
  bg_two?: string
  /** The first reward in yuan. With `shop` 0 it comes when the fan activates, else for an order of `one_money` yuan. */
  fans: Value
  shop: Value
  one_money: Value
  /** The second, for shopping of `total_prize` yuan. */
  award_two: Value
  total_prize: Value
  award_three: Value
}

export interface InviteCampaign {
  base: CampaignBase
  /** What the user has got so far. */
  activ_prize?: Value | null
  shop_prize?: Value | null
  rule: string
  rank: { username: string; total_people: Value; total_prize: Value }[]
  my_invite: InviteeRecord[]
}

const granted = 2

/** What has been paid for a fan, in the order of the rewards. */
export const paidFor = (fan: InviteeRecord): Value[] =>
  (['activ_prize', 'shop_prize', 'meet_prize'] as const).map((reward) =>
    Number(fan[`${reward}_type`]) === granted ? (fan[reward] ?? 0) : 0,
  )

/** A phone number keeps its ends, and so does a name. */
export const friendName = (name = '', lastDigits = 4) =>
  /^1[3-9]\d{9}$/.test(name) ? `${name.slice(0, 3)}***${name.slice(-lastDigits)}` : maskedName(name)
