import { engine, H } from '@/engine/page'
import { setting } from './globals'

/** The placement of a reward video on this system: one for doubling sign-in points, one for everything else. */
export function rewardPlacement(type: string): string {
  const system = engine.device.facts.systemType
  const kind = type === 'double' ? 'Double' : 'ThirtySeconds'
  return String(setting().tencentAds?.[`${system}RewardVideo${kind}Id`] ?? '')
}

/** Plays a reward video. `onVideoComplete` with the same type tells every page that it counts as watched. */
export async function pelDoloadRewardVideoADVux(type = '') {
  const placement = rewardPlacement(type)
  if (!placement) return
  const { rewarded } = await engine.partners.adverts.rewardVideo({ placement })
  // iOS tells only that the video was closed.
  if (rewarded || engine.device.facts.systemType === 'ios') H.sendEvent('onVideoComplete', { type })
}
