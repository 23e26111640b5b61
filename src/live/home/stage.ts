import { shallowRef } from 'vue'
import { isOn, keepFresh, keptDesign, pelDodivCacheVux, type PageModule, type RouteRecord } from '@/core'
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

const roomFor = (isInset: boolean, ratio: number) => (isInset ? 10.2 : 10.8) / ratio

/** Keeps the room of the banner free until the design has come. */
const empty: Stage = { slides: [], settings: {}, isInset: true, height: roomFor(true, 2.4), isPaired: false }

function stageFrom([banner, cards]: PageModule[]): Stage | undefined {
  if (!banner?.dataset.length) return
  const imgh = Number(banner.private?.imgh) || 2
  const isInset = isOn(banner.public?.cardType)
  return {
    slides: banner.dataset as Slide[],
    settings: { ...banner.private, imgh },
    isInset,
    height: roomFor(isInset, imgh),
    isPaired: cards?.private?.liststyle === 'two',
  }
}

/** The stage of a channel; nothing when its design has no banner or is not to be had. */
export function useStage(channel: Channel, isQuiet = false) {
  const { design: name } = channels[channel]
  let known = keptDesign(name)
  const stage = shallowRef(known ? stageFrom(known) : empty)

  async function load() {
    const design = await pelDodivCacheVux(name, { isQuiet })
    isQuiet = true
    tellOutcome(design !== undefined)
    if (JSON.stringify(design) === JSON.stringify(known)) return
    known = design
    stage.value = stageFrom(design ?? [])
  }

  const tellOutcome = keepFresh(() => known || load())
  void load()
  return stage
}
