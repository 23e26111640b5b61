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
      const isWatched =
        settings.advert === 'ask' ? await chrome.present(RewardVideo, {}, false) : settings.advert === 'watched'
      return { shown: true, rewarded: isWatched }
    },
  }
}
