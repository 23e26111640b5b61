import { phoneNow } from '@/core'
import { H, parseJson, storage, textStore } from '@/engine/page'
import type { RobotWxGroup, RobotWxGroupMember } from './contacts'
import { account, switchTo } from './records'

/**
 * Which members of a group are forwarded, and where to: `one` is the source group, `two` its members, `three` the
 * target groups.
 */
export interface Forwarding {
  one?: RobotWxGroup
  two: RobotWxGroupMember[]
  three: RobotWxGroup[]
}

/** The automatic features of an account, as the server has them. Features that are switched off are missing. */
export interface RobotWork {
  wx_id: string
  /** The groups to which the messages of the official group are forwarded. */
  smart?: RobotWxGroup[]
  custom?: Forwarding
  greeting?: string
}

/** Whether all three are chosen. Before that the server keeps no members and targets, and forwards no messages. */
export const isComplete = ({ one, two, three }: Forwarding) => Boolean(one && two.length && three.length)

/**
 * The storage key of a time in milliseconds. Answers to calls that were made before it may be older than the latest
 * change, and are ignored.
 */
const key = 'robotChange'

/** The longest time that a call takes, in milliseconds. */
const longestCall = 30_000

export const beginChange = () => storage.set(key, phoneNow() + longestCall)

/** Tells all pages that show the robot's features to load them again. */
export function endChange() {
  storage.set(key, phoneNow())
  H.sendEvent('robotWork')
}

/**
 * Stores the features as the server has them. They may differ from the phone's, after a change on another phone or one
 * whose answer got lost.
 */
export function storeWork({ wx_id, smart, custom, greeting }: RobotWork, asked: number) {
  if (account()?.wx_id !== wx_id || asked < Number(storage.get(key) ?? 0)) return
  const store = (name: string, what: unknown) => what && textStore.set(name, JSON.stringify(what))

  switchTo('__robotIntellBillingStatus__', Boolean(smart))
  store('__robotIntellBilling__', smart)

  const chosen = parseJson<Forwarding>(textStore.get('__robotManualBilling__') ?? '')
  if (custom || (chosen && isComplete(chosen))) switchTo('__robotManualBillingStatus__', Boolean(custom))
  store('__robotManualBilling__', custom)

  switchTo('__robotGreetStatus__', Boolean(greeting))
  if (greeting) textStore.set('__robotGreet__', greeting)
  H.sendEvent('robotWork')
}
