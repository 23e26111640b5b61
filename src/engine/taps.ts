/** So many milliseconds pass from the moment in which somebody sees where to tap until the finger is there. */
export const onItsWay = 300

/** The shortest tap of a finger or a mouse button, in milliseconds. Screen readers and other tools press more quickly. */
const shortestTap = 20

/** Many rows take taps as a whole. */
export const tappable = 'button, a, input, label, article, li, [data-tap]'

const thingAt = ({ target }: Event) => (target as Element).closest(tappable) ?? (target as Element)

/**
 * Keys, screen readers and scripts press exactly what they mean, so their clicks always count. Some of these clicks come
 * without a pointer, others at once after it. The clicks of a touchpad do so too; there the second of a double click is judged
 * like any other tap.
 */
function isPressedByTool({ detail, pointerType, timeStamp }: PointerEvent, last?: PointerEvent) {
  if (detail === 0 || pointerType === '') return true
  const isQuick = last !== undefined && timeStamp - last.timeStamp < shortestTap
  return isQuick && (detail === 1 || last.pointerType !== 'mouse')
}

/**
 * Loses the taps that can't be meant for what lies there. Nothing else is lost: whoever scrolls, drags or turns the wheel
 * finds everything as usual. `isMeant` is asked when a finger comes down. What lies there when it is lifted has to be the
 * same thing.
 */
export function loseTaps(area: HTMLElement | Window, isMeant: (finger: PointerEvent) => boolean) {
  let touched: Element | undefined
  let last: PointerEvent | undefined
  function touch(event: Event) {
    const finger = event as PointerEvent
    if (!finger.isPrimary || finger.button !== 0) return
    last = finger
    touched = isMeant(finger) ? thingAt(event) : undefined
  }
  function lose(event: Event) {
    if (isPressedByTool(event as PointerEvent, last)) return
    const tapped = thingAt(event)
    if (touched?.contains(tapped) || (touched && tapped.contains(touched))) return
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  area.addEventListener('pointerdown', touch, { capture: true })
  area.addEventListener('click', lose, { capture: true })
}
