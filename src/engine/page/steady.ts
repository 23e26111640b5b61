import { loseTaps, onItsWay } from '../taps'
import { engine } from './context'

/** Whoever taps two things one right after the other, within so many milliseconds, knew both places before. */
const inOneGo = 750

/** Within so many milliseconds nothing new is drawn. */
const frameTime = 16

/** Many rows take taps as a whole. */
const tappable = 'button, a, input, label, article, li, [data-tap]'

/** Where things lay on the screen, up to a moment in which something may have moved. */
interface View {
  from: number
  until: number
  places: Map<Element, DOMRect>
}

let views: View[] = []
let tappedAt = -inOneGo

function look() {
  const places: View['places'] = new Map()
  for (const thing of document.querySelectorAll(tappable)) {
    // Long lists aren't laid out where nobody sees them, and needn't be for this.
    if (thing.checkVisibility?.({ contentVisibilityAuto: true }) === false) continue
    const place = thing.getBoundingClientRect()
    if (place.width && place.bottom > 0 && place.top < innerHeight) places.set(thing, place)
  }
  return places
}

/** Something may be about to move: the user has tapped, an answer or news has come. */
export function keepSteady() {
  const now = performance.now()
  const last = views.at(-1)
  if (last && now - last.from < frameTime) return void (last.until = now)
  views = [...views.filter(({ until }) => now - until < inOneGo), { from: now, until: now, places: look() }]
}

/**
 * Whether a tap can be meant for what lies under the finger. It can't when something else lay there as the finger set out,
 * or at the last tap, if both were made in one go and the thing was elsewhere by then.
 */
function canBeMeant({ target, clientX: x, clientY: y }: PointerEvent): boolean {
  const thing = (target as Element).closest(tappable)
  if (!thing) return true
  const covers = ({ left, right, top, bottom }: DOMRect) => left <= x && x < right && top <= y && y < bottom
  const placesAt = (time: number) => views.find(({ until }) => until >= time)?.places ?? new Map<Element, DOMRect>()

  function layThere(places: View['places']) {
    const own = places.get(thing!)
    if (own && covers(own)) return true
    return ![...places].some(([other, place]) => covers(place) && !other.contains(thing))
  }

  const now = performance.now()
  const atLastTap = placesAt(now - tappedAt < inOneGo ? tappedAt : Infinity)
  return layThere(placesAt(now - onItsWay)) && (!atLastTap.has(thing) || layThere(atLastTap))
}

/** Things that look alike lead to the same kind of page. Their words are nobody's business: some are digits of a password. */
const kindOf = (target: Element) => (target.closest('[data-tap], button, a') ?? target).getAttribute('class') ?? ''

export function watchTaps() {
  loseTaps(window, (finger) => {
    const at = { x: finger.clientX, y: finger.clientY }
    const isMeant = engine.touch(kindOf(finger.target as Element), at, canBeMeant(finger))
    if (isMeant) tappedAt = performance.now()
    return isMeant
  })
  addEventListener('click', keepSteady, { capture: true })
  // Whoever scrolls moves things knowingly.
  function forget() {
    views = []
    tappedAt = -inOneGo
  }
  for (const scroll of ['pointercancel', 'wheel']) addEventListener(scroll, forget, { passive: true })
}
