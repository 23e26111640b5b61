import { build } from '@config'
import { storage, type Plain } from '@/engine/page'
import { askQuietly } from './ask'
import type { Value } from './globals'

/** What the posting robot's own service answers: what `status` and `data` mean depends on the call. */
export interface RobotReply<T = unknown> {
  status?: string | number
  msg?: string
  data?: T
  /** How an account stands; some answers have it within their data. */
  isOnline?: Value
}

/** The calls of the service, by the names of its pages. */
type RobotCall = 'login' | 'onlineStatus' | 'isOnline' | 'loginOut'

/**
 * Calls the service that holds users' WeChat accounts online for the robot; the operator's server has no part in it.
 * Nothing comes back when there is no answer. The call outlives its page, as a logout has to.
 */
export async function callRobot<T = unknown>(
  call: RobotCall,
  fields: Record<string, string>,
  headers?: HeadersInit,
): Promise<RobotReply<T> | undefined> {
  const address = `${build.robotServiceUrl}apps/ipad_agree/${call}.html`
  const body = new URLSearchParams(fields)
  const signal = AbortSignal.timeout(30_000)
  try {
    const response = await fetch(address, { method: 'POST', body, headers, signal, keepalive: true })
    return response.ok ? await response.json() : undefined
  } catch {
    return undefined
  }
}

/**
 * Keeps what the operator sets for the robot: screens that have to do with it ask the phone alone. The user's key to the
 * service comes along, and isn't kept here.
 */
export async function getRobotAppkey() {
  const setting = await askQuietly<Plain>('billing_robot/index')
  if (setting) storage.set('robotsetting', { ...setting, appKey: undefined })
}
