import { loseTaps, onItsWay, tappable } from '../taps'
import { engine } from './context'

/** Whoever taps two things one right after the other, within so many milliseconds, knew both places before. */
const inOneGo = 750

/** Within so many milliseconds nothing new is drawn. */
const frameTime = 16

/** What shifts by fewer pixels, as the neighbours of a name that is set larger do, lies where it lay. */
const slight = 8

interface Point {
  x: number
  y: number
}

/** Where something lay on the screen, and at a tap also where in the page. */
interface Place {
  onScreen: DOMRect
  inPage?: Point
}

/** Where things lay up to a moment in which something may have moved. */
interface View {
  from: number
  until: number
  places: Map<Element, Place>
}

let views: View[] = []
let last: { time: number; thing?: Element } = { time: -inOneGo }

/** Scrolling doesn't change it, not even that of a strip or a pane. */
function placeInPage(thing: Element): Point {
  let [x, y] = [0, 0]
  for (let part = thing as HTMLElement | null; part; part = part.offsetParent as HTMLElement | null) {
    x += part.offsetLeft
    y += part.offsetTop
  }
  return { x, y }
}

const isElsewhere = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y) >= slight

function look(isTap: boolean) {
  const places: View['places'] = new Map()
  for (const thing of document.querySelectorAll(tappable)) {
    // Long lists aren't laid out where nobody sees them, and needn't be for this.
    if (thing.checkVisibility?.({ contentVisibilityAuto: true }) === false) continue
    const onScreen = thing.getBoundingClientRect()
    if (onScreen.width && onScreen.bottom > 0 && onScreen.top < innerHeight)
      places.set(thing, { onScreen, inPage: isTap ? placeInPage(thing) : undefined })
  }
  return places
}

/** Something may be about to move: a finger has come down, or an answer, or news. */
export function keepSteady(isTap = false) {
  const now = performance.now()
  const last = views.at(-1)
  if (last && now - last.from < frameTime) return void (last.until = now)
  views = [...views.filter(({ until }) => now - until < inOneGo), { from: now, until: now, places: look(isTap) }]
}

/**
 * Whether a tap can be meant for what lies under the finger. It can't when something else lay there as the finger set out.
 * Of two taps in one go the second is for what lay there at the first one, unless that has only scrolled things, as a strip
 * does that brings the next tab along.
 */
function canBeMeant({ target, clientX: x, clientY: y }: PointerEvent): boolean {
  const thing = (target as Element).closest(tappable)
  if (!thing) return true
  const covers = ({ onScreen: { left, right, top, bottom } }: Place) => left <= x && x < right && top <= y && y < bottom
  const placesAt = (time: number) => views.find(({ until }) => until >= time)?.places ?? new Map<Element, Place>()

  function layThere(places: View['places']) {
    const own = places.get(thing!)
    if (own && covers(own)) return true
    return ![...places].some(([other, place]) => covers(place) && !other.contains(thing))
  }

  const now = performance.now()
  const atLastTap = placesAt(now - last.time < inOneGo ? last.time : Infinity)
  const own = atLastTap.get(thing)
  // A page that gets shorter is scrolled, too.
  const isWhereItWas = own?.inPage && !isElsewhere(own.inPage, placeInPage(thing)) && last.thing?.isConnected
  return layThere(placesAt(now - onItsWay)) && (!own || isWhereItWas || layThere(atLastTap))
}

/** Things that look alike lead to the same kind of page. Their words are nobody's business: some are digits of a password. */
const kindOf = (target: Element) => (target.closest('[data-tap], button, a') ?? target).getAttribute('class') ?? ''

export function watchTaps() {
  loseTaps(window, (finger) => {
    const thing = finger.target as Element
    const isMeant = engine.touch(kindOf(thing), {
      x: finger.clientX,
      y: finger.clientY,
      isMouse: finger.pointerType === 'mouse',
      isWayBack: thing.closest('[aria-label=返回]') !== null,
      canBeMeant: canBeMeant(finger),
    })
    if (isMeant) last = { time: performance.now(), thing }
    // What its tap does comes when the finger is lifted, and has nothing to wait for then.
    keepSteady(true)
    return isMeant
  })
  // Whoever scrolls moves things knowingly.
  function forget() {
    views = []
    last.time = -inOneGo
  }
  for (const scroll of ['pointercancel', 'wheel']) addEventListener(scroll, forget, { passive: true })
}
