import type { PhoneContext } from '../../phone/world'
import type { Adverts } from '../types'
import { createNativeAdverts } from './native'
import RewardVideo from './RewardVideo.vue'
import SplashAdvert from './SplashAdvert.vue'

export function createAdverts({ chrome, settings, online }: PhoneContext): Adverts {
  const hasAdverts = () => settings.advert !== 'missing' && online()
  return {
    ...createNativeAdverts(hasAdverts),
    async splash({ style, onShow }) {
      if (!hasAdverts()) return { shown: false }
      onShow?.()
      if (settings.advert === 'ask') await chrome.present(SplashAdvert, { withLogo: String(style) === '1' }, undefined)
      return { shown: true }
    },
    async rewardVideo() {
      if (!hasAdverts()) return { shown: false, rewarded: false }
      let rewarded = settings.advert === 'watched'
      // The user may close the video with the back key, which gives no answer.
      const onWatched = () => (rewarded = true)
      if (settings.advert === 'ask') await chrome.present(RewardVideo, { onWatched }, undefined)
      return { shown: true, rewarded }
    },
  }
}
