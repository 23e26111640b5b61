type Listener<T> = (value: T) => void
type Realm = typeof globalThis & Window

/** A page's functions outlive its document, so whoever keeps one has to ask whether the page is still open. */
function isOfOpenPage(run: unknown): boolean {
  const pages = [...document.querySelectorAll('iframe')].filter((frame) => frame.contentDocument)
  return [window, ...pages.map((frame) => frame.contentWindow!)].some(
    (realm) => run instanceof (realm as Realm).Function,
  )
}

/** Listeners of pages; each goes with the page that set it. */
export class PageListeners<T> {
  #all: Listener<T>[] = []

  add(listener: Listener<T>) {
    this.#all.push(listener)
  }

  /** True when somebody listened. */
  tell(value: T): boolean {
    this.#all = this.#all.filter(isOfOpenPage)
    for (const listener of this.#all) queueMicrotask(() => listener(value))
    return this.#all.length > 0
  }
}
