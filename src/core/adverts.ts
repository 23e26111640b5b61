import { engine, H, storage } from '@/engine/page'
import { setting } from './settings'

/** Shows the splash advert over this page. Events tell all pages when it appears and when it has ended. */
export async function pelDoshowSplashVux(style: unknown) {
  const onShow = () => H.sendEvent('onADShow')
  const { shown } = await engine.partners.adverts.splash({ style: String(style), onShow })
  H.sendEvent(shown ? 'onADClose' : 'onNoAD')
}

/** Shows the splash advert on a screen of its own. Unlike the function above, it sends no events. */
export const pelDoshowSplashActivityVux = (style: unknown) =>
  void engine.partners.adverts.splash({ style: String(style) })

/** Whether the phone can play adverts. The advert network's player fails on Android 11. */
export function canPlayAdverts(): boolean {
  const { systemType, systemVersion } = engine.device.facts
  return !(systemType === 'android' && systemVersion === '11')
}

/** The placement of reward videos on this system. Doubling sign-in points has one of its own. */
function rewardPlacement(type: string): string {
  const system = engine.device.facts.systemType
  const kind = type === 'double' ? 'Double' : 'ThirtySeconds'
  return String(setting().tencentAds?.[`${system}RewardVideo${kind}Id`] ?? '')
}

export const hasRewardVideo = (type: string) => canPlayAdverts() && rewardPlacement(type) !== ''

export const sayNoVideo = () => H.toast('视频加载失败')

/**
 * Plays a reward video. If it counts as watched, the event `onVideoComplete` tells all pages, with the same `type`.
 * A toast says when there is no video.
 */
export async function pelDoloadRewardVideoADVux(type = '') {
  const placement = rewardPlacement(type)
  if (!placement) return
  const { shown, rewarded } = await engine.partners.adverts.rewardVideo({ placement })
  if (!shown) return sayNoVideo()
  // On iOS the network only reports that the video was closed.
  if (rewarded || engine.device.facts.systemType === 'ios') H.sendEvent('onVideoComplete', { type })
}

/** The placement of adverts within a page. The names of the settings differ in their spelling. */
function nativePlacement(type: string, hasVideo: boolean): string {
  const system = engine.device.facts.systemType
  const upright = system === 'ios' ? 'iosShuNativeId' : 'androidshuNativeId'
  const field = type === 'hType' ? `${system}HengNativeId${hasVideo ? '' : 'NoVideo'}` : upright
  return type && String(setting().tencentAds?.[field] ?? '')
}

/** Whether wide adverts can be shown within a page. */
export const hasWideAdvert = () => canPlayAdverts() && nativePlacement('hType', true) !== ''

/**
 * Loads an advert of this size in pixels. Its id is stored in the list `onADLoadId`, and the event `onADLoadHType`
 * tells that it is there.
 */
export async function pelDoloadNativeVux(width: number, height: number, type = '', hasVideo = true) {
  const placement = nativePlacement(type, hasVideo)
  const id = placement && (await engine.partners.adverts.loadNative({ placement, width, height }))
  if (!id) return
  storage.set('onADLoadId', [id])
  H.sendEvent('onADLoadHType')
}

/** Shows a loaded advert in an element of the page. */
export const pelDoshowNativeVux = (id: string, into: HTMLElement) => engine.partners.adverts.showNative(id, into)

export const pelDocloseNativeVux = (id: string) => engine.partners.adverts.closeNative(id)
