import { computed } from 'vue'
import { useResource } from '@/core'
import { storage } from '@/engine/page'
import type { RobotSetting } from '../records'

/** The operator's settings for the robot, as they were loaded at the start of the app. */
export const knownOffer = (): Partial<RobotSetting> => storage.get<RobotSetting>('robotsetting') ?? {}

/** The conditions for the robot's service: the stored ones first, then the latest from the server. */
export function useOffer() {
  const latest = useResource<RobotSetting>('billing_robot/index')
  return computed(() => latest.data ?? knownOffer())
}
