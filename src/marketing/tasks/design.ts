import { isItemShown, type PageModule, type ReviewSwitches, type RouteRecord } from '@/core'
import type { BannerSettings } from '@/kit'

export interface Channel extends ReviewSwitches {
  imgurl?: string
  text?: string
  color?: string
  route?: RouteRecord
}

const shown = <T extends ReviewSwitches>(items: T[] | undefined) => (items ?? []).filter((item) => isItemShown(item))

/**
 * The parts of the task centre from the operator's design. The banner is that of the first module, the channels are
 * those of all modules.
 */
export const partsOf = (design: (PageModule & { hot?: Channel[] })[]) => ({
  slides: shown(design[0]?.dataset as Channel[]),
  banner: (design[0]?.private ?? {}) as BannerSettings,
  channels: design.flatMap(({ hot }) => shown(hot)),
})
