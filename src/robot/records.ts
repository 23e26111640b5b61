import { storage, textStore } from '@/engine/page'
import { uid, type Value } from '@/core'
import { formatDateTime } from '@/kit'
import type { RobotWork } from './work'

/** The operator's settings for the robot. */
export interface RobotSetting {
  /** The key that identifies the user to the robot's service. */
  appKey: string
  /** The banner of the account screen. */
  img?: string
  /** Minutes between two posts. */
  limit_time?: Value
  /** 1: the share page of goods offers to post them with the robot. */
  show_share?: Value
  circle_tips?: string
  price?: Value
  old_price?: Value
  /** The agreement as HTML, with its tags escaped as entities. */
  content?: string
  /** The ways to pay that are offered. */
  type?: Partial<Record<'yue' | 'wx' | 'zfb', Value>>
  /** The member level from which the robot is free. */
  power_status?: Value
  /** The name of that level. */
  power_name?: string
  /** `one`: users can buy the service. `two`: users get it for reaching a member level. */
  condition?: { one?: Value; two?: Value }
}

/** The user's subscription to the robot's service, and their settings for it. */
export interface RobotSubscription {
  /** In Unix seconds. */
  end_time: Value
  /** Minutes between two posts. */
  limit_time?: Value
  /** The time from which the robot posts, such as 08:00. */
  startsend_time?: string
  /** The time until which the robot posts, such as 22:30. */
  endsend_time?: string
  avatar?: string
  tb_pid?: string
  jd_pid?: string
  pdd_pid?: string
  relation_id?: string
  invtecode?: string
  work?: RobotWork
}

/** The WeChat account that the robot uses for the user. */
export interface RobotWxAccount {
  wx_id: string
  avatar: string
  nickname: string
}

export const account = () => storage.get<RobotWxAccount>('robotwxuser')

/** The fields that identify the account in calls. Each account has its own cart, queue and settings. */
export const owner = () => ({ uid: uid(), wx_id: account()?.wx_id ?? '' })

/** This `end_time` marks a subscription without an end. */
const never = 2147483647

export const isPermanent = ({ end_time }: Pick<RobotSubscription, 'end_time'>) => Number(end_time) === never

/** The end of a subscription as a text for the user. */
export const expiry = (subscription: RobotSubscription) =>
  isPermanent(subscription) ? '永久' : formatDateTime(subscription.end_time)

/**
 * The storage keys of the switches: whether the account is online, and which features are on. They are removed with the
 * account.
 */
export const switches = [
  '__robotLoginStatus__',
  '__robotIntellBillingStatus__',
  '__robotManualBillingStatus__',
  '__robotGreetStatus__',
] as const
export type Switch = (typeof switches)[number]

export const isSwitchedOn = (name: Switch) => textStore.get(name) === '1'
export const switchTo = (name: Switch, on: boolean) => textStore.set(name, on ? '1' : '0')

/** Switches everything off. The features of an account that was logged out stay off after the next login. */
export const markOffline = () => switches.forEach((name) => switchTo(name, false))
