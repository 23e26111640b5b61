import { build } from '@config'
import { storage, type Plain } from '@/engine/page'
import { askQuietly } from './ask'
import type { Value } from './globals'

/** A reply of the robot's service. The meaning of `status` and `data` depends on the call. */
export interface RobotReply<T = unknown> {
  status?: string | number
  msg?: string
  data?: T
  /** Whether the account is online. Some replies have it in `data`. */
  isOnline?: Value
}

/** The calls of the service, named like its pages. */
type RobotCall = 'login' | 'onlineStatus' | 'isOnline' | 'loginOut'

/**
 * Calls the service that keeps users' WeChat accounts online. It is separate from the operator's server. Resolves to
 * `undefined` without an answer. The call is finished even if its page is closed, as a logout has to be.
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
 * Stores the operator's settings for the robot, which its pages read from the storage. The user's key comes with them
 * and isn't stored here.
 */
export async function getRobotAppkey() {
  const setting = await askQuietly<Plain>('billing_robot/index')
  if (setting) storage.set('robotsetting', { ...setting, appKey: undefined })
}
