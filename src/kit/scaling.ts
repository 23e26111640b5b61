import { engine, expose } from '@/engine/page'

/** How many design pixels a screen is wide; `none` leaves the root's font size as it is. */
export type Design = 1080 | 750 | 'none'

/**
 * Scales the page before it is drawn: one rem is a hundred pixels of its design on the window, which a frame can be
 * narrower than.
 */
export function scalePage(design: Design = 1080) {
  const root = document.documentElement
  root.dataset.design = String(design)
  if (design === 'none') return

  const pelDoflexibleVux = (winWidth?: number | null) => {
    const width = winWidth ?? (root.clientWidth || innerWidth)
    root.style.fontSize = `${(width / design) * 100}px`
  }
  pelDoflexibleVux(engine.device.facts.winWidth)
  expose({ pelDoflexibleVux })
}
