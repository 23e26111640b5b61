import type { Rect } from '../contract'

const size = (value: Rect['w'], from: number) => (typeof value === 'number' ? `${value}px` : `calc(100% - ${from}px)`)

/** Places an element in its window. Without a rectangle it fills the window. */
export function placeAt(element: HTMLElement, { x = 0, y = 0, w, h, below = 0 }: Rect = {}) {
  Object.assign(element.style, { left: `${x}px`, top: `${y}px`, width: size(w, x), height: size(h, y + below) })
}

const easeOut = 'cubic-bezier(0.2, 0.8, 0.3, 1)'

/** The user has switched off animations in their system. Journeys switch them off, too. */
const prefersNoMotion = matchMedia('(prefers-reduced-motion: reduce)')

/** How long a window slides, in milliseconds. */
export const slideTime = 280

/** Slides an element, and resolves when it has arrived. */
export async function slide(element: HTMLElement, from: string, to: string, duration: number) {
  if (prefersNoMotion.matches) return
  const motion = element.animate([{ transform: from }, { transform: to }], {
    duration,
    easing: easeOut,
    fill: 'backwards',
  })
  // A cancelled animation rejects. The element is where it should be then.
  await motion.finished.catch(() => undefined)
}
