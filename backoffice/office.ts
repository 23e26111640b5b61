/**
 * The state of the back office: one for a running server, one for each test.
 *
 * Each module keeps its records in a slice of its own. A slice holds plain data only (records, lists, texts,
 * numbers), so that the whole state can be written to disk and read back.
 */
export class Office {
  /** What the slices hold, by name. */
  data: Record<string, unknown> = {}

  #aheadBy = 0

  /** The office's own time in milliseconds; tests can move it. */
  now(): number {
    return Date.now() + this.#aheadBy
  }

  /** Moves the clock on by so many milliseconds. */
  advance(ms: number) {
    this.#aheadBy += ms
  }

  /** The office's time in whole seconds, as most records keep it. */
  seconds(): number {
    return Math.floor(this.now() / 1000)
  }
}

/**
 * Declares a slice of the state. `start` makes what an office holds on its first day.
 *
 *     const carts = slice('carts', () => ({ lines: [] as CartLine[] }))
 *     carts(office).lines.push(line)
 */
export function slice<T extends object>(name: string, start: (office: Office) => T) {
  return (office: Office): T => (office.data[name] ??= start(office)) as T
}
