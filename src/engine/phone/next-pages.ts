import { parseJson } from '../plain'

const key = 'phone:ways'
const maxEntries = 300

/** A page that opens later than this after a touch wasn't opened by it, in milliseconds. */
const delay = 1000

/**
 * Remembers which page opened after a touch on a kind of thing, so that its code can be loaded while the finger is still
 * down. It also remembers which page a page opens by itself, as windows open their content.
 */
export class NextPages {
  readonly #next = new Map(Object.entries(parseJson<Record<string, string>>(localStorage.getItem(key)) ?? {}))
  #touched = { page: '', place: '', time: -delay }

  /** The user touches a thing of this kind. Returns the page that will probably open, and the one that this opens. */
  after(page: string, kind: string): string[] {
    const place = `${page} ${kind}`
    this.#touched = { page, place, time: performance.now() }
    const window = this.#next.get(place)
    const content = window && this.#next.get(window)
    return [window, content].filter((page) => page !== undefined)
  }

  /** A page has opened another one. */
  learn(from: string, to: string) {
    const { page, place, time } = this.#touched
    const start = page === from && performance.now() - time < delay ? place : from
    if (this.#next.get(start) === to) return
    this.#next.delete(start)
    this.#next.set(start, to)
    if (this.#next.size > maxEntries) this.#next.delete(this.#next.keys().next().value!)
    requestIdleCallback(() => localStorage.setItem(key, JSON.stringify(Object.fromEntries(this.#next))))
  }
}
