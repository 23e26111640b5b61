import { phoneNow } from '@/core'
import { H, parseJson, storage, textStore } from '@/engine/page'
import type { RobotWxGroup, RobotWxGroupMember } from './contacts'
import { account, switchTo } from './records'

/** Who is heard in a group of the account, and where what they say goes. */
export interface Overheard {
  one?: RobotWxGroup
  two: RobotWxGroupMember[]
  three: RobotWxGroup[]
}

/** What the robot does by itself for an account, as the server has it. What is switched off is missing. */
export interface RobotWork {
  wx_id: string
  /** The groups to which the posts of the official group go. */
  smart?: RobotWxGroup[]
  custom?: Overheard
  greeting?: string
}

/** Nothing is passed on, and the server knows of nothing, until all three are chosen. */
export const isWhole = ({ one, two, three }: Overheard) => Boolean(one && two.length && three.length)

/** Up to this moment, in milliseconds, the server may still tell what was before the last change. */
const key = 'robotChange'

/** No call takes longer. */
const longest = 30_000

export const beginChange = () => storage.set(key, phoneNow() + longest)

/** Every page that shows what the robot does looks again. */
export function endChange() {
  storage.set(key, phoneNow())
  H.sendEvent('robotWork')
}

/** The server's word counts: another phone may have changed something, or a change here may have got no answer. */
export function learnWork({ wx_id, smart, custom, greeting }: RobotWork, asked: number) {
  if (account()?.wx_id !== wx_id || asked < Number(storage.get(key) ?? 0)) return
  const learn = (name: string, what: unknown) => what && textStore.set(name, JSON.stringify(what))

  switchTo('__robotIntellBillingStatus__', Boolean(smart))
  learn('__robotIntellBilling__', smart)

  const chosen = parseJson<Overheard>(textStore.get('__robotManualBilling__') ?? '')
  if (custom || (chosen && isWhole(chosen))) switchTo('__robotManualBillingStatus__', Boolean(custom))
  learn('__robotManualBilling__', custom)

  switchTo('__robotGreetStatus__', Boolean(greeting))
  if (greeting) textStore.set('__robotGreet__', greeting)
  H.sendEvent('robotWork')
}
