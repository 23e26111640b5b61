import { loseTaps, onItsWay } from '../../taps'

/** Of two quick taps the second comes within so many milliseconds. */
const doubleTap = 750

/** Two taps that are less than so many pixels apart are on one spot. */
const spot = 24

/** Knows where the finger was last, and whether what it taps now can be meant. */
export function createTaps(layer: HTMLElement) {
  let finger = { x: -99, y: -99 }
  let guardedUntil = 0
  let isTurned = false
  let isMeant = true
  let sheetCameAt = -Infinity

  /** A finger comes down. Whoever has tapped something else meanwhile means what they tap next. */
  function touch(at: typeof finger, canBeMeant = true) {
    const isSameSpot = isTurned || Math.hypot(at.x - finger.x, at.y - finger.y) < spot
    if (!isSameSpot) guardedUntil = 0
    finger = at
    isMeant = canBeMeant && performance.now() >= guardedUntil
    return isMeant
  }

  loseTaps(layer, ({ x, y }) => touch({ x, y }, performance.now() - sheetCameAt > onItsWay))

  function guard(isTurn = false) {
    isTurned = isTurn
    guardedUntil = performance.now() + doubleTap
  }

  return {
    touch,
    guard,
    /** The same, as a sheet of the phone's own comes. */
    guardSheet() {
      sheetCameAt = performance.now()
      guard()
    },
    isMeant: () => isMeant,
  }
}
