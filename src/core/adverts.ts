import { engine, H, storage } from '@/engine/page'
import { setting } from './settings'

/** Shows the advert network's splash over this page, and tells every page how that goes. */
export async function pelDoshowSplashVux(style: unknown) {
  const onShow = () => H.sendEvent('onADShow')
  const { shown } = await engine.partners.adverts.splash({ style: String(style), onShow })
  H.sendEvent(shown ? 'onADClose' : 'onNoAD')
}

/** The same as a screen of its own, of which nobody hears. */
export const pelDoshowSplashActivityVux = (style: unknown) =>
  void engine.partners.adverts.splash({ style: String(style) })

/** The advert network's player fails on this version. */
export function canPlayAdverts(): boolean {
  const { systemType, systemVersion } = engine.device.facts
  return !(systemType === 'android' && systemVersion === '11')
}

/** The placement of a reward video on this system: one for doubling sign-in points, one for everything else. */
function rewardPlacement(type: string): string {
  const system = engine.device.facts.systemType
  const kind = type === 'double' ? 'Double' : 'ThirtySeconds'
  return String(setting().tencentAds?.[`${system}RewardVideo${kind}Id`] ?? '')
}

export const hasRewardVideo = (type: string) => canPlayAdverts() && rewardPlacement(type) !== ''

export const sayNoVideo = () => H.toast('视频加载失败')

/**
 * Plays a reward video. `onVideoComplete` with the same type tells every page that it counts as watched. The network may
 * have none, or be out of reach.
 */
export async function pelDoloadRewardVideoADVux(type = '') {
  const placement = rewardPlacement(type)
  if (!placement) return
  const { shown, rewarded } = await engine.partners.adverts.rewardVideo({ placement })
  if (!shown) return sayNoVideo()
  // iOS tells only that the video was closed.
  if (rewarded || engine.device.facts.systemType === 'ios') H.sendEvent('onVideoComplete', { type })
}

/** The placements of adverts within a page. One of them is spelled in its own way. */
function nativePlacement(type: string, hasVideo: boolean): string {
  const system = engine.device.facts.systemType
  const upright = system === 'ios' ? 'iosShuNativeId' : 'androidshuNativeId'
  const field = type === 'hType' ? `${system}HengNativeId${hasVideo ? '' : 'NoVideo'}` : upright
  return type && String(setting().tencentAds?.[field] ?? '')
}

/** Whether there are wide adverts to show within a page. */
export const hasWideAdvert = () => canPlayAdverts() && nativePlacement('hType', true) !== ''

/** Loads an advert of that size in pixels. `onADLoadHType` tells when its id lies in the storage, first of `onADLoadId`. */
export async function pelDoloadNativeVux(width: number, height: number, type = '', hasVideo = true) {
  const placement = nativePlacement(type, hasVideo)
  const id = placement && (await engine.partners.adverts.loadNative({ placement, width, height }))
  if (!id) return
  storage.set('onADLoadId', [id])
  H.sendEvent('onADLoadHType')
}

/** Fills a place of the page with a loaded advert. */
export const pelDoshowNativeVux = (id: string, into: HTMLElement) => engine.partners.adverts.showNative(id, into)

export const pelDocloseNativeVux = (id: string) => engine.partners.adverts.closeNative(id)
