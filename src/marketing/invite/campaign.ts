import type { Value } from '@/core'
import { maskedName } from '@/kit'

/**
 * A fan and the three rewards for inviting them: for their first order, for their total shopping, and for the fans that
 * they invite.
 */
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
  /** The first reward, in yuan. */
  fans: Value
  /**
   * 0: the user gets the first reward when the fan activates their account. Otherwise the fan has to order for
   * `one_money` yuan.
   */
  shop: Value
  one_money: Value
  /** The second reward, for shopping of `total_prize` yuan. */
  award_two: Value
  total_prize: Value
  award_three: Value
}

export interface InviteCampaign {
  base: CampaignBase
  /** The rewards that the user has got so far. */
  activ_prize?: Value | null
  shop_prize?: Value | null
  rule: string
  rank: { username: string; total_people: Value; total_prize: Value }[]
  my_invite: InviteeRecord[]
}

const granted = 2

/** The rewards that were paid for a fan, in the order of the table. A reward that wasn't paid is 0. */
export const paidFor = (fan: InviteeRecord): Value[] =>
  (['activ_prize', 'shop_prize', 'meet_prize'] as const).map((reward) =>
    Number(fan[`${reward}_type`]) === granted ? (fan[reward] ?? 0) : 0,
  )

/** Hides the middle of a phone number or of a name. */
export const friendName = (name = '', lastDigits = 4) =>
  /^1[3-9]\d{9}$/.test(name) ? `${name.slice(0, 3)}***${name.slice(-lastDigits)}` : maskedName(name)
