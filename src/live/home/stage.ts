import { shallowRef } from 'vue'
import { isOn, pelDodivCacheVux, type RouteRecord } from '@/core'
import type { BannerSettings } from '@/kit'
import { channels, type Channel } from './channels'

export interface Slide {
  imgurl: string
  /** Lies behind the header and the banner while the slide is shown. */
  imgurlTwo?: string
  /** Its title is the id of what the slide stands for: an anchor or a short video. */
  route?: RouteRecord
  type?: string
}

/** The banner of a channel and the look of the cards below it, as the operator has designed them. */
export interface Stage {
  slides: Slide[]
  settings: BannerSettings
  /** The banner is a card with space at its sides. */
  isInset: boolean
  /** How high it is, in rem. */
  height: number
  /** The cards stand side by side. */
  isPaired: boolean
}

/** The stage of a channel, once its design has come. */
export function useStage(channel: Channel, isQuiet = false) {
  const stage = shallowRef<Stage>()
  void pelDodivCacheVux(channels[channel].design, undefined, '', 3, isQuiet).then((design) => {
    const [banner, cards] = design ?? []
    if (!banner?.dataset.length) return
    const settings: BannerSettings = { ...banner.private, imgh: Number(banner.private?.imgh) || 2 }
    const isInset = isOn(banner.public?.cardType)
    stage.value = {
      ...{ slides: banner.dataset as Slide[], settings, isInset },
      height: (isInset ? 10.2 : 10.8) / Number(settings.imgh),
      isPaired: cards?.private?.liststyle === 'two',
    }
  })
  return stage
}
