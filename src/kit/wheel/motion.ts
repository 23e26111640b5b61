/** How fast a finger moves, in pixels per millisecond. */
export class Speed {
  #last?: { at: number; time: number }
  #speed = 0

  add(at: number, time: number) {
    const passed = time - (this.#last?.time ?? time)
    // One step isn't precise, so the former speed counts, too.
    if (passed > 0) this.#speed = 0.7 * ((at - this.#last!.at) / passed) + 0.3 * this.#speed
    this.#last = { at, time }
  }

  /** The speed at this time. It is 0 if the finger hasn't moved for a moment. */
  at(time: number): number {
    return this.#last && time - this.#last.time < 60 ? this.#speed : 0
  }
}

/** How many rows a wheel turns on after it was released at this speed. A slow one stops at once. */
export function rowsToGlide(speed: number, rowHeight: number): number {
  if (Math.abs(speed) < 0.3) return 0
  return Math.round((speed * 250) / rowHeight)
}
