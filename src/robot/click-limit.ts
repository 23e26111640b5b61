import { H, storage } from '@/engine/page'
import type { Value } from '@/core'
import type { RobotSetting } from './records'

const usual = 5

/** Whether enough time has passed since something of this kind was last sent; the next wait begins. */
export function pelDoclickLimitVux(key: string): boolean {
  const now = Math.round(Date.now() / 1000)
  const minutes = Number(storage.get<RobotSetting>('robotsetting')?.limit_time) || usual
  const times = storage.get<Record<string, Value>>('robotCircleTimeLimit') ?? {}
  const last = Number(times[key] ?? 0)
  // One in the future (the clock was put back) says nothing.
  if (last <= now && last + minutes * 60 > now) {
    H.toast(`每隔${minutes}分钟发一次`)
    return false
  }
  storage.set('robotCircleTimeLimit', { ...times, [key]: String(now) })
  return true
}
