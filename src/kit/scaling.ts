import { engine, expose } from '@/engine/page'

/** The width of a screen's design in pixels. `none` leaves the root font size as it is. */
export type Design = 1080 | 750 | 'none'

/**
 * Sets the root font size, so that one rem is 100 pixels of the design, and `--u` to 1/390 of the width, so that shared
 * sizes are the same with every design. The window's width counts, as a frame may be narrower.
 */
export function scalePage(design: Design = 1080) {
  const root = document.documentElement
  const pelDoflexibleVux = (winWidth?: number | null) => {
    const width = winWidth ?? (root.clientWidth || innerWidth)
    root.style.setProperty('--u', `${width / 390}px`)
    if (design !== 'none') root.style.fontSize = `${(width / design) * 100}px`
  }
  pelDoflexibleVux(engine.device.facts.winWidth)
  expose({ pelDoflexibleVux })
}
