import { computed } from 'vue'
import { useResource } from '@/core'
import { storage } from '@/engine/page'
import type { RobotSetting } from '../records'

/** What the app has known of the robot since it started. */
export const knownOffer = (): Partial<RobotSetting> => storage.get<RobotSetting>('robotsetting') ?? {}

/** On which terms one gets the robot: first as they are known, and soon as they are now. */
export function useOffer() {
  const fresh = useResource<RobotSetting>('billing_robot/index')
  return computed(() => fresh.data ?? knownOffer())
}
