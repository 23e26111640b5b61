import type { Host, PageDocument, PageStart, RunningPage } from '../contract'
import { Ways } from './ways'

type Runner = HTMLIFrameElement & {
  contentWindow: Window & Partial<PageDocument>
  contentDocument: Document
  /** Settles when the document has all of its code, or got no answer for some of it. */
  loaded: Promise<unknown>
}

/** So many documents stand loaded, with everything in them that each page needs. */
const spareCount = 2

/** Elements that keep their document when they move; where a browser can't, each page gets a new document in place. */
const canMove = 'moveBefore' in Element.prototype

type Movable = Element & { moveBefore(node: Node, before: Node | null): void }

/** Whether a document has its script and its styles: those of a lost file can't be read. */
function isWhole({ contentWindow, contentDocument }: Runner) {
  try {
    return Boolean(contentWindow?.startPage && [...contentDocument.styleSheets].every(({ cssRules }) => cssRules))
  } catch {
    return false
  }
}

/**
 * Gives pages their documents. Opening a screen in a spare document takes about half as long as in a new one; a spare is
 * used once, then replaced.
 */
export class Documents {
  #spares: Runner[] = []
  readonly #shelf = document.createElement('div')
  #html: string
  #refill = 0
  readonly #ways = new Ways()

  /**
   * Spares wait in `screen`, laid out in the size of a full window. `html` is the document in which every page runs: none
   * of them is fetched, so that none depends on the network. `first` are the pages that will open first.
   */
  constructor(screen: HTMLElement, html: string, first: string[]) {
    this.#shelf.className = 'window shelf'
    screen.append(this.#shelf)
    this.#html = html
    this.#fill()
    this.#spares.forEach((spare, i) => spare.loaded.then(() => this.#prepare(spare, first[i])))
  }

  /** An element for a page, placed in `parent`. `opener` is the page that asked for it. */
  place(parent: HTMLElement, page: string, opener?: string): HTMLIFrameElement {
    if (opener) this.#ways.go(opener, page)
    const spare = this.#spares.shift()
    this.#fillSoon()
    if (!spare) return this.#write(parent)
    ;(parent as unknown as Movable).moveBefore(spare, null)
    return spare
  }

  /** Lets the next spares load the code of what is likely to open when a finger lies on something of a page. */
  prepareFor(page: string, thing: string) {
    for (const [i, next] of this.#ways.touch(page, thing).entries()) this.#prepare(this.#spares[i], next)
  }

  #prepare(spare: Runner | undefined, page: string) {
    // A document remembers what it couldn't fetch, and would never ask for it again.
    void spare?.contentWindow.preparePage?.(page).then((isThere) => isThere || this.#throwAway(spare))
  }

  /** There is a connection again. Whatever began to load without one will never be complete. */
  renew() {
    for (const spare of this.#spares) if (!isWhole(spare)) this.#throwAway(spare)
    this.#fill()
  }

  #fill() {
    while (canMove && this.#spares.length < spareCount) {
      const spare = this.#write(this.#shelf)
      this.#spares.push(spare)
      void spare.loaded.then(() => isWhole(spare) || this.#throwAway(spare))
    }
  }

  /** Loading a document costs what the page just opened needs for itself, so it waits for a quiet moment. */
  #fillSoon() {
    clearTimeout(this.#refill)
    this.#refill = window.setTimeout(() => requestIdleCallback(() => this.#fill(), { timeout: 1000 }), 350)
  }

  /** Nothing, when a page has taken it in the meantime. */
  #throwAway(spare: Runner) {
    if (!this.#spares.includes(spare)) return
    this.#spares = this.#spares.filter((other) => other !== spare)
    spare.remove()
  }

  #write(parent: HTMLElement): Runner {
    const element = document.createElement('iframe') as Runner
    parent.append(element)
    element.loaded = new Promise((loaded) => element.addEventListener('load', loaded, { once: true }))
    element.contentDocument.open()
    element.contentDocument.write(this.#html)
    element.contentDocument.close()
    return element
  }
}

/** Runs a page in the document of an element, as soon as that is loaded. Nothing comes when its code can't be fetched. */
export async function startIn(
  element: HTMLIFrameElement,
  start: PageStart,
  host: Host,
): Promise<RunningPage | undefined> {
  const runner = element as Runner
  if (!isWhole(runner)) await runner.loaded
  return isWhole(runner) ? runner.contentWindow.startPage!(start, host) : undefined
}
