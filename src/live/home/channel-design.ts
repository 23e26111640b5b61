import { shallowRef } from 'vue'
import { isOn, keepFresh, keptDesign, pelDodivCacheVux, type PageModule, type RouteRecord } from '@/core'
import type { BannerSettings } from '@/kit'
import { channels, type Channel } from './channels'

export interface Slide {
  imgurl: string
  /** The background of the header and the banner while the slide is shown. */
  imgurlTwo?: string
  /** The title of this route is the id of the anchor or the short video that the slide opens. */
  route?: RouteRecord
  type?: string
}

/** The operator's design of a channel: its banner, and the layout of the cards below. */
export interface ChannelDesign {
  slides: Slide[]
  settings: BannerSettings
  /** Whether the banner is a card with margins. */
  isInset: boolean
  /** The height of the banner in rem. */
  height: number
  /** Whether two cards stand in a row. */
  isPaired: boolean
}

const heightOf = (isInset: boolean, ratio: number) => (isInset ? 10.2 : 10.8) / ratio

/** Used until the design has loaded. It keeps the space for the banner free. */
const empty: ChannelDesign = { slides: [], settings: {}, isInset: true, height: heightOf(true, 2.4), isPaired: false }

function readDesign([banner, cards]: PageModule[]): ChannelDesign | undefined {
  if (!banner?.dataset.length) return
  const imgh = Number(banner.private?.imgh) || 2
  const isInset = isOn(banner.public?.cardType)
  return {
    slides: banner.dataset as Slide[],
    settings: { ...banner.private, imgh },
    isInset,
    height: heightOf(isInset, imgh),
    isPaired: cards?.private?.liststyle === 'two',
  }
}

/** The design of a channel. `undefined` when it has no banner or can't be loaded. */
export function useChannelDesign(channel: Channel, isQuiet = false) {
  const { design: name } = channels[channel]
  let lastDesign: PageModule[] | null | undefined = keptDesign(name)
  const channelDesign = shallowRef(lastDesign ? readDesign(lastDesign) : empty)

  async function load() {
    const design = await pelDodivCacheVux(name, { isQuiet })
    isQuiet = true
    tellOutcome(design !== undefined)
    if (JSON.stringify(design) === JSON.stringify(lastDesign)) return
    lastDesign = design
    channelDesign.value = readDesign(design ?? [])
  }

  const tellOutcome = keepFresh(() => lastDesign || load())
  void load()
  return channelDesign
}
