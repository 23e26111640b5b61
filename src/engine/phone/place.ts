import type { Rect } from '../contract'

const size = (value: Rect['w'], from: number) => (typeof value === 'number' ? `${value}px` : `calc(100% - ${from}px)`)

/** Puts an element at a rectangle of its window; an empty one is the whole window. */
export function placeAt(element: HTMLElement, { x = 0, y = 0, w, h, below = 0 }: Rect = {}) {
  Object.assign(element.style, { left: `${x}px`, top: `${y}px`, width: size(w, x), height: size(h, y + below) })
}

const easeOut = 'cubic-bezier(0.2, 0.8, 0.3, 1)'

/** Who gets dizzy, or is in a hurry, has told their system that nothing should move for show. */
const isStill = matchMedia('(prefers-reduced-motion: reduce)')

/** Moves an element and settles when it has arrived. */
export async function slide(element: HTMLElement, from: string, to: string, duration: number) {
  if (isStill.matches) return
  const motion = element.animate([{ transform: from }, { transform: to }], {
    duration,
    easing: easeOut,
    fill: 'backwards',
  })
  // A motion that is cut short has arrived too.
  await motion.finished.catch(() => undefined)
}
