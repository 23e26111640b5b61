/** How fast a finger moves, in pixels per millisecond. */
export class Speed {
  #last?: { at: number; time: number }
  #speed = 0

  add(at: number, time: number) {
    const passed = time - (this.#last?.time ?? time)
    // A single step says little, so the one before counts too.
    if (passed > 0) this.#speed = 0.7 * ((at - this.#last!.at) / passed) + 0.3 * this.#speed
    this.#last = { at, time }
  }

  /** The speed at a moment; a finger that has rested has none. */
  at(time: number): number {
    return this.#last && time - this.#last.time < 60 ? this.#speed : 0
  }
}

/** How many rows a wheel turns on by itself when it is let go at a speed; a slow one stays where it is. */
export function rowsToGlide(speed: number, rowHeight: number): number {
  if (Math.abs(speed) < 0.3) return 0
  return Math.round((speed * 250) / rowHeight)
}
