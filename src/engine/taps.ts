/** So many milliseconds pass from the moment in which somebody sees where to tap until the finger is there. */
export const onItsWay = 300

/**
 * Loses the taps that can't be meant for what lies there. Nothing else is lost: whoever scrolls, drags or turns the wheel
 * finds everything as usual. `isMeant` is asked when a finger comes down.
 */
export function loseTaps(area: HTMLElement | Window, isMeant: (finger: PointerEvent) => boolean) {
  let counts = true
  const touch = (event: Event) => {
    const finger = event as PointerEvent
    if (finger.isPrimary && finger.button === 0) counts = isMeant(finger)
  }
  const lose = (event: Event) => {
    // Keys press buttons, too.
    if (counts || !(event as MouseEvent).detail) return
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  area.addEventListener('pointerdown', touch, { capture: true })
  area.addEventListener('click', lose, { capture: true })
}
