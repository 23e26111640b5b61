/** So many milliseconds pass from the moment in which somebody sees where to tap until the finger is there. */
export const onItsWay = 300

/** Many rows take taps as a whole. */
export const tappable = 'button, a, input, label, article, li, [data-tap]'

const thingAt = ({ target }: Event) => (target as Element).closest(tappable) ?? (target as Element)

/**
 * Loses the taps that can't be meant for what lies there. Nothing else is lost: whoever scrolls, drags or turns the wheel
 * finds everything as usual. `isMeant` is asked when a finger comes down. What lies there when it is lifted has to be the
 * same thing.
 */
export function loseTaps(area: HTMLElement | Window, isMeant: (finger: PointerEvent) => boolean) {
  let touched: Element | undefined
  function touch(event: Event) {
    const finger = event as PointerEvent
    if (finger.isPrimary && finger.button === 0) touched = isMeant(finger) ? thingAt(event) : undefined
  }
  function lose(event: Event) {
    const tapped = thingAt(event)
    // Keys press buttons, too.
    if (!(event as MouseEvent).detail || touched?.contains(tapped) || (touched && tapped.contains(touched))) return
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  area.addEventListener('pointerdown', touch, { capture: true })
  area.addEventListener('click', lose, { capture: true })
}
