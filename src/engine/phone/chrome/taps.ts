import type { Finger } from '../../contract'
import { loseTaps, onItsWay } from '../../taps'

/** Of two quick taps the second comes within so many milliseconds. */
const doubleTap = 750

/** Two taps that are less than so many pixels apart are on one spot. */
const spot = 24

/** Knows where the finger was last, and whether what it taps now can be meant. */
export function createTaps(layer: HTMLElement) {
  let last: Finger = { x: -99, y: -99 }
  let guardedAt = -Infinity
  let isTurned = false
  let sheetCameAt = -Infinity

  /** A finger comes down. Whoever has tapped something else meanwhile means what they tap next. */
  function touch(finger: Finger) {
    const isSameSpot = isTurned || Math.hypot(finger.x - last.x, finger.y - last.y) < spot
    if (!isSameSpot) guardedAt = -Infinity
    const rest = last.isWayBack && finger.isWayBack ? onItsWay : doubleTap
    last = finger
    return finger.canBeMeant !== false && performance.now() - guardedAt >= rest
  }

  loseTaps(layer, ({ x, y }) => touch({ x, y, canBeMeant: performance.now() - sheetCameAt > onItsWay }))

  function guard(isTurn = false) {
    isTurned = isTurn
    guardedAt = performance.now()
  }

  return {
    touch,
    guard,
    /** The same, as a sheet of the phone's own comes. */
    guardSheet() {
      sheetCameAt = performance.now()
      guard()
    },
  }
}
