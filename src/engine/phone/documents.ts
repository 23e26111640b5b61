import type { Host, PageDocument, PageStart, RunningPage } from '../contract'

type Runner = HTMLIFrameElement & { contentWindow: Window & Partial<PageDocument> }

/** So many documents stand loaded, with everything in them that each page needs. */
const spareCount = 2

/** Elements that keep their document when they move; where a browser can't, each page gets a new document in place. */
const canMove = 'moveBefore' in Element.prototype

type Movable = Element & { moveBefore(node: Node, before: Node | null): void }

/**
 * Gives pages their documents. Opening a screen in a spare document takes about half as long as in a new one; a spare is
 * used once, then replaced.
 */
export class Documents {
  #spares: Runner[] = []
  #shelf: HTMLElement
  #refill = 0

  /** `shelf` is where spares wait, laid out in the size of a full window. */
  constructor(shelf: HTMLElement) {
    this.#shelf = shelf
    if (canMove) this.#fill()
  }

  /** An element for a page, placed in `parent`. */
  place(parent: HTMLElement): HTMLIFrameElement {
    const spare = this.#spares.shift()
    if (!spare) return load(parent)
    ;(parent as unknown as Movable).moveBefore(spare, null)
    this.#fillSoon()
    return spare
  }

  /** Lets the next spare load a page's code before it is asked for. */
  prepare(page: string) {
    this.#spares[0]?.contentWindow.preparePage?.(page)
  }

  #fill() {
    while (this.#spares.length < spareCount) this.#spares.push(load(this.#shelf))
  }

  /** Loading a document costs what the page just opened needs for itself, so it waits for a quiet moment. */
  #fillSoon() {
    clearTimeout(this.#refill)
    this.#refill = window.setTimeout(() => requestIdleCallback(() => this.#fill(), { timeout: 1000 }), 350)
  }
}

function load(parent: HTMLElement): Runner {
  const element = document.createElement('iframe') as Runner
  element.src = 'page.html'
  parent.append(element)
  return element
}

/** Runs a page in the document of an element, as soon as that is loaded. */
export async function startIn(element: HTMLIFrameElement, start: PageStart, host: Host): Promise<RunningPage> {
  const { contentWindow } = element as Runner
  if (!contentWindow.startPage) await new Promise((loaded) => element.addEventListener('load', loaded, { once: true }))
  if (!contentWindow.startPage) throw new Error('The page document did not load')
  return contentWindow.startPage(start, host)
}
