import type { Touch } from './contract'

/*
 * When a tap counts. Phone and pages use this file, and nothing else decides it.
 *
 * | a tap                                            | counts if the tapped thing has been there |
 * |--------------------------------------------------|-------------------------------------------|
 * | of a key, a screen reader, a script, a test tool | (it always counts)                        |
 * | of a finger or a mouse                           | for `times.reaction`                      |
 * | – again on one spot, within `times.doubleTap`    | since before the first of the two taps    |
 * | – on one back arrow after another                | for `times.reaction`                      |
 *
 * People need some time to see a thing and to touch it. A tap that follows sooner was meant for whatever was there before,
 * and must not confirm, pay or delete something else. The second half of a double tap isn't meant for what the first half
 * has brought. The finger also has to be lifted from the thing that it has touched.
 *
 * Only taps are dropped. Scrolling and dragging always work.
 */

/** In milliseconds. */
export const times = {
  /** The shortest time in which people see something and touch it. */
  reaction: 300,
  /** The longest time between the two halves of a double tap, as in operating systems. */
  doubleTap: 500,
  /** The shortest tap of a finger or a mouse button. Screen readers and test tools are quicker. */
  shortestTap: 30,
  /** A window that closes within this time after a tap was closed by the user, and otherwise by itself. */
  effect: 150,
  /** Positions are noted once per frame, as the user sees no change in between. */
  frame: 16,
}

/** Points that are less than this many pixels apart are one spot. */
const spotSize = 24

const tappable = 'button, a, input, label, article, li, [data-tap]'

interface Point {
  x: number
  y: number
}

const isSameSpot = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y) < spotSize

/** Where the things of this document were at some moments, the latest last. */
let snapshots: { time: number; places: Map<Element, Point> }[] = []

/** How far the strips and panes around a thing are scrolled. `known` keeps the result for its neighbours. */
function scrollAround({ parentElement: parent }: Element, known: Map<Element, Point>): Point {
  if (!parent || parent === document.body) return { x: 0, y: 0 }
  const found = known.get(parent)
  if (found) return found
  const outer = scrollAround(parent, known)
  const scroll = { x: outer.x + parent.scrollLeft, y: outer.y + parent.scrollTop }
  known.set(parent, scroll)
  return scroll
}

/**
 * Where a thing is on the screen, without the scrolling of strips and panes. A tapped tab scrolls to the middle, and people
 * follow the next one with their eyes.
 */
function placeOf(thing: Element, known = new Map<Element, Point>()): Point {
  const { x, y } = thing.getBoundingClientRect()
  const scroll = scrollAround(thing, known)
  return { x: x + scroll.x, y: y + scroll.y }
}

/** Notes where everything is. To be called before something may move or appear, such as when a reply arrives. */
export function notePositions() {
  const time = performance.now()
  if (time - (snapshots.at(-1)?.time ?? -Infinity) < times.frame) return
  const places = new Map<Element, Point>()
  const known = new Map<Element, Point>()
  // Nothing behind a dialog can be tapped.
  const area = [...document.querySelectorAll('[aria-modal=true]')].at(-1) ?? document
  for (const thing of area.querySelectorAll<HTMLElement>(tappable)) {
    // Measuring the rows of a long list that are out of sight would make the browser lay them out.
    if (thing.checkVisibility?.({ contentVisibilityAuto: true }) === false) continue
    const { width, top, bottom } = thing.getBoundingClientRect()
    if (width && bottom > 0 && top < innerHeight) places.set(thing, placeOf(thing, known))
  }
  snapshots = [...snapshots.filter((old) => time - old.time < times.doubleTap), { time, places }]
}

/** How long a thing has been at its place, in milliseconds. */
function ageOf(thing: HTMLElement): number {
  const place = placeOf(thing)
  const isElsewhere = (before?: Point) => !before || !isSameSpot(before, place)
  const latest = snapshots.findLast(({ places }) => isElsewhere(places.get(thing)))
  return latest ? performance.now() - latest.time : Infinity
}

/** Touchpads are as quick as tools. So the second click of a double click with a mouse never counts as a tool's. */
function isOfTool({ detail, pointerType, timeStamp }: PointerEvent, finger?: PointerEvent): boolean {
  if (detail === 0 || pointerType === '') return true
  const isQuick = finger !== undefined && timeStamp - finger.timeStamp < times.shortestTap
  return isQuick && (detail === 1 || finger.pointerType !== 'mouse')
}

const thingAt = ({ target }: Event) => (target as Element).closest<HTMLElement>(tappable) ?? (target as HTMLElement)

/** A click on a label is followed by one on its field. */
const isSameThing = (touched: HTMLElement, tapped: HTMLElement) =>
  touched.contains(tapped) || tapped.contains(touched) || (touched as HTMLLabelElement).control === tapped

/** Stops the clicks that don't count. `doesCount` is asked when a finger comes down. */
export function filterTaps(area: HTMLElement | Window, doesCount: (touch: Touch, thing: HTMLElement) => boolean) {
  let finger: PointerEvent | undefined
  let touched: HTMLElement | undefined

  function touch(event: Event) {
    const { isPrimary, button, clientX: x, clientY: y, pointerType } = event as PointerEvent
    if (!isPrimary || button !== 0) return
    finger = event as PointerEvent
    const thing = thingAt(event)
    const isBackArrow = thing.closest('[aria-label=返回]') !== null
    const age = thing.matches(tappable) ? ageOf(thing) : Infinity
    touched = doesCount({ x, y, age, isBackArrow, isMouse: pointerType === 'mouse' }, thing) ? thing : undefined
    notePositions()
  }
  function click(event: Event) {
    if (isOfTool(event as PointerEvent, finger) || (touched && isSameThing(touched, thingAt(event)))) return
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  area.addEventListener('pointerdown', touch, { capture: true })
  area.addEventListener('click', click, { capture: true })
  // When users scroll, they see how things move.
  for (const scroll of ['pointercancel', 'wheel'])
    area.addEventListener(scroll, () => void (snapshots = []), { passive: true })
}

/** The last tap on the phone that counted. */
let lastTap = { x: -spotSize, y: -spotSize, time: -Infinity, isBackArrow: false }

/** Whether the tap of a finger counts. The phone decides it, as only it knows for how long a page has been in front. */
export function countsOnPhone({ x, y, age, isBackArrow }: Touch, shownFor = Infinity): boolean {
  const time = performance.now()
  const sinceLastTap = time - lastTap.time
  const isRepeated = sinceLastTap < times.doubleTap && isSameSpot({ x, y }, lastTap)
  const isWayBack = isBackArrow && lastTap.isBackArrow
  // Ages are only known to a frame.
  const needed = isRepeated && !isWayBack ? Math.max(times.reaction, sinceLastTap + times.frame) : times.reaction
  const doesCount = Math.min(age, shownFor) >= needed
  if (doesCount) lastTap = { x, y, time, isBackArrow }
  return doesCount
}
