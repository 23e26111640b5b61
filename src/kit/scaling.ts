import { expose } from '@/engine/page'

/** How many design pixels a screen is wide; `none` leaves the root's font size as it is. */
export type Design = 1080 | 750 | 'none'

/**
 * Scales the page: one rem is a hundred pixels of its design. The size is set before the page is drawn, and once more by
 * the page's start with the window's width, which a frame can be narrower than.
 */
export function scalePage(design: Design = 1080) {
  const root = document.documentElement
  root.dataset.design = String(design)
  if (design === 'none') return

  const pelDoflexibleVux = (winWidth?: number | null) => {
    const width = winWidth ?? (root.clientWidth || innerWidth)
    root.style.fontSize = `${(width / design) * 100}px`
  }
  pelDoflexibleVux()
  expose({ pelDoflexibleVux })
}
