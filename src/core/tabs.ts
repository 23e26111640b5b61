import { scrollBehavior } from './motion'

/** Scrolls a strip sideways so that an item stands in its middle, as far as possible. */
export function bringToMiddle(item: HTMLElement, strip: HTMLElement, behavior = scrollBehavior()) {
  const place = item.getBoundingClientRect()
  const view = strip.getBoundingClientRect()
  const offset = place.left + place.width / 2 - (view.left + view.width / 2)
  strip.scrollTo({ left: strip.scrollLeft + offset, behavior })
}
