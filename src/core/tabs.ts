import { gliding } from './motion'

/** Scrolls a strip sideways until one of its items stands in the middle, as far as the strip reaches. */
export function bringToMiddle(item: HTMLElement, strip: HTMLElement, behavior = gliding()) {
  const place = item.getBoundingClientRect()
  const view = strip.getBoundingClientRect()
  const offset = place.left + place.width / 2 - (view.left + view.width / 2)
  strip.scrollTo({ left: strip.scrollLeft + offset, behavior })
}
