import type { Host, PageDocument, PageStart, RunningPage } from '../contract'
import { NextPages } from './next-pages'

type PageFrame = HTMLIFrameElement & {
  contentWindow: Window & Partial<PageDocument>
  contentDocument: Document
  /** Resolves when the document has loaded its scripts and styles, or failed to. */
  loaded: Promise<unknown>
}

/** This many documents are kept ready for the next pages. */
const spareCount = 2

/** Whether an iframe keeps its document when it is moved. Otherwise there are no spare documents. */
const canMove = 'moveBefore' in Element.prototype

type Movable = Element & { moveBefore(node: Node, before: Node | null): void }

/** Whether the script and all styles of a document were loaded. Reading the rules of a missing style sheet throws. */
function isComplete({ contentWindow, contentDocument }: PageFrame) {
  try {
    return Boolean(contentWindow?.startPage && [...contentDocument.styleSheets].every(({ cssRules }) => cssRules))
  } catch {
    return false
  }
}

/** Provides the iframes in which pages run. A page opens in a spare one in half the time. Each spare is used once. */
export class Documents {
  #spares: PageFrame[] = []
  readonly #spareHolder = document.createElement('div')
  #html: string
  #refill = 0
  readonly #nextPages = new NextPages()

  /**
   * `screen` holds the spares, so that they are laid out in the size of a window. `html` is the document of every page.
   * It is written into the iframes, so that no page needs the network to start. `first`: the pages that open first.
   */
  constructor(screen: HTMLElement, html: string, first: string[]) {
    this.#spareHolder.className = 'window shelf'
    screen.append(this.#spareHolder)
    this.#html = html
    this.#fill()
    this.#spares.forEach((spare, i) => spare.loaded.then(() => this.#prepare(spare, first[i])))
  }

  /** Places an iframe for a page in `parent`. `opener` is the page that opens it. */
  place(parent: HTMLElement, page: string, opener?: string): HTMLIFrameElement {
    if (opener) this.#nextPages.learn(opener, page)
    const spare = this.#spares.shift()
    this.#fillSoon()
    if (!spare) return this.#write(parent)
    ;(parent as unknown as Movable).moveBefore(spare, null)
    return spare
  }

  /** Lets the spares load the pages that will probably open after a touch on a thing of this kind. */
  prepareFor(page: string, kind: string) {
    for (const [i, next] of this.#nextPages.after(page, kind).entries()) this.#prepare(this.#spares[i], next)
  }

  #prepare(spare: PageFrame | undefined, page: string) {
    // A document never asks again for a script that it couldn't load, so it is replaced.
    void spare?.contentWindow.preparePage?.(page).then((isLoaded) => isLoaded || this.#throwAway(spare))
  }

  /** To be called when the phone is online again: replaces documents that couldn't load everything. */
  renew() {
    for (const spare of this.#spares) if (!isComplete(spare)) this.#throwAway(spare)
    this.#fill()
  }

  #fill() {
    while (canMove && this.#spares.length < spareCount) {
      const spare = this.#write(this.#spareHolder)
      this.#spares.push(spare)
      void spare.loaded.then(() => isComplete(spare) || this.#throwAway(spare))
    }
  }

  /** Waits for a quiet moment, as loading a document would slow down the page that has just opened. */
  #fillSoon() {
    clearTimeout(this.#refill)
    this.#refill = window.setTimeout(() => requestIdleCallback(() => this.#fill(), { timeout: 1000 }), 350)
  }

  /** Does nothing if a page uses the document already. */
  #throwAway(spare: PageFrame) {
    if (!this.#spares.includes(spare)) return
    this.#spares = this.#spares.filter((other) => other !== spare)
    spare.remove()
  }

  #write(parent: HTMLElement): PageFrame {
    const element = document.createElement('iframe') as PageFrame
    parent.append(element)
    element.loaded = new Promise((loaded) => element.addEventListener('load', loaded, { once: true }))
    element.contentDocument.open()
    element.contentDocument.write(this.#html)
    element.contentDocument.close()
    return element
  }
}

/** Starts a page in its iframe. `undefined` if its code can't be loaded. */
export async function startIn(
  element: HTMLIFrameElement,
  start: PageStart,
  host: Host,
): Promise<RunningPage | undefined> {
  const frame = element as PageFrame
  if (!isComplete(frame)) await frame.loaded
  return isComplete(frame) ? frame.contentWindow.startPage!(start, host) : undefined
}
