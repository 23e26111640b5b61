import { storage, textStore } from '@/engine/page'
import { uid, type Value } from '@/core'
import { formatDateTime } from '@/kit'
import type { RobotWork } from './work'

/** What the operator sets for the robot. */
export interface RobotSetting {
  /** By this the robot's service knows who calls. */
  appKey: string
  /** The banner of the account screen. */
  img?: string
  /** Minutes between two posts. */
  limit_time?: Value
  /** 1: goods can be posted from their share page. */
  show_share?: Value
  circle_tips?: string
  price?: Value
  old_price?: Value
  /** The agreement, its markup written as entities. */
  content?: string
  /** The ways to pay that are offered. */
  type?: Partial<Record<'yue' | 'wx' | 'zfb', Value>>
  /** The level from which the robot costs nothing, and its name. */
  power_status?: Value
  power_name?: string
  /** `one`: it can be bought; `two`: it opens by a condition. */
  condition?: { one?: Value; two?: Value }
}

/** What the user has paid for, and how their robot works. */
export interface RobotSubscription {
  /** In Unix seconds. */
  end_time: Value
  /** Minutes between two posts. */
  limit_time?: Value
  /** The hours of the day in which it posts, such as 08:00 and 22:30. */
  startsend_time?: string
  endsend_time?: string
  avatar?: string
  tb_pid?: string
  jd_pid?: string
  pdd_pid?: string
  relation_id?: string
  invtecode?: string
  work?: RobotWork
}

/** The WeChat account that the user has lent to the robot. */
export interface RobotWxAccount {
  wx_id: string
  avatar: string
  nickname: string
}

export const account = () => storage.get<RobotWxAccount>('robotwxuser')

/** Each account has a cart, a queue and settings of its own. */
export const owner = () => ({ uid: uid(), wx_id: account()?.wx_id ?? '' })

/** The one time at which no subscription ends. */
const never = 2147483647

export const isPermanent = ({ end_time }: Pick<RobotSubscription, 'end_time'>) => Number(end_time) === never

/** The end of a subscription, as people read it. */
export const expiry = (subscription: RobotSubscription) =>
  isPermanent(subscription) ? '永久' : formatDateTime(subscription.end_time)

/** What the phone remembers to be switched on, until the account leaves it: the account itself, and what it does. */
export const switches = [
  '__robotLoginStatus__',
  '__robotIntellBillingStatus__',
  '__robotManualBillingStatus__',
  '__robotGreetStatus__',
] as const
export type Switch = (typeof switches)[number]

export const isSwitchedOn = (name: Switch) => textStore.get(name) === '1'
export const switchTo = (name: Switch, on: boolean) => textStore.set(name, on ? '1' : '0')

/** An account that is logged out does nothing any more, nor does it begin again by itself. */
export const markOffline = () => switches.forEach((name) => switchTo(name, false))
