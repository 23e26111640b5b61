import { parseJson } from '../plain'

const key = 'phone:ways'
const most = 300

/** A page that opens so long after a touch, in milliseconds, has nothing to do with it. */
const soon = 1000

/**
 * Remembers where taps lead, so that the next page's code can come while the finger is still down. A way begins at a kind
 * of thing on a page, or at the page alone for what that opens by itself, as windows open their content.
 */
export class Ways {
  readonly #ways = new Map(Object.entries(parseJson<Record<string, string>>(localStorage.getItem(key)) ?? {}))
  #touched = { page: '', place: '', time: -soon }

  /** The pages that were opened last after such a touch, in their order. */
  touch(page: string, thing: string): string[] {
    const place = `${page} ${thing}`
    this.#touched = { page, place, time: performance.now() }
    const next = this.#ways.get(place)
    const content = next && this.#ways.get(next)
    return [next, content].filter((page) => page !== undefined)
  }

  /** A page opens another one. */
  go(from: string, to: string) {
    const { page, place, time } = this.#touched
    const start = page === from && performance.now() - time < soon ? place : from
    if (this.#ways.get(start) === to) return
    this.#ways.delete(start)
    this.#ways.set(start, to)
    if (this.#ways.size > most) this.#ways.delete(this.#ways.keys().next().value!)
    requestIdleCallback(() => localStorage.setItem(key, JSON.stringify(Object.fromEntries(this.#ways))))
  }
}
