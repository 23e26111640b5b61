import { H, storage } from '@/engine/page'
import { isRecent, phoneNow, type Value } from '@/core'
import type { RobotSetting } from './records'

const defaultMinutes = 5

/**
 * Whether enough time has passed since the last post of this kind. If so, the waiting time starts again; if not, a
 * toast tells the user.
 */
export function pelDoclickLimitVux(key: string): boolean {
  const minutes = Number(storage.get<RobotSetting>('robotsetting')?.limit_time) || defaultMinutes
  const times = storage.get<Record<string, Value>>('robotCircleTimeLimit') ?? {}
  if (isRecent(Number(times[key] ?? 0) * 1000, minutes * 60_000)) {
    H.toast(`每隔${minutes}分钟发一次`)
    return false
  }
  storage.set('robotCircleTimeLimit', { ...times, [key]: String(Math.floor(phoneNow() / 1000)) })
  return true
}
