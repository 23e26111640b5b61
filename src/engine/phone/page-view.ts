import type { Answer, AnswerListener, Host, PageStart, RunningPage, StatusBarStyle } from '../contract'
import { type Documents, startIn } from './documents'

const isOutside = (page: string) => /^https?:\/\//.test(page)

/** One page on the phone, from the moment it is asked for until it is closed. */
export class PageView {
  readonly element: HTMLIFrameElement
  /** Settles when the page is drawn or closed; fails when there is no such page. */
  readonly shown: Promise<void>
  isOpen = true
  /** The page of the window for which this one speaks. */
  speaksFor?: PageView
  statusBar?: StatusBarStyle
  #running?: RunningPage
  #end!: () => void
  /** Who waits for what this page answers. */
  #onAnswer?: AnswerListener
  /** What was asked of the page before it ran. */
  #waiting: ((page: RunningPage) => void)[] = []

  constructor(
    documents: Documents,
    parent: HTMLElement,
    readonly start: PageStart,
    readonly opener: PageView | undefined,
    hostFor: (page: PageView) => Host,
  ) {
    this.element = isOutside(start.page) ? outsidePage(parent, start.page) : documents.place(parent)
    this.element.dataset.window = start.window
    this.element.dataset.frame = start.frame
    this.element.dataset.page = start.page
    const closed = new Promise<void>((end) => (this.#end = end))
    this.shown = isOutside(start.page) ? Promise.resolve() : Promise.race([closed, this.#run(hostFor(this))])
    this.shown.catch(() => undefined)
  }

  async #run(host: Host) {
    try {
      const running = await startIn(this.element, this.start, host)
      if (!this.isOpen) return
      this.#running = running
      for (const ask of this.#waiting.splice(0)) ask(running)
    } catch (failure) {
      if (this.isOpen) host.reportFailure(failure as Error)
      throw failure
    }
  }

  /** Starts anew in a fresh document, with the parameters it had. */
  reload(host: Host) {
    if (isOutside(this.start.page)) return void (this.element.src = this.start.page)
    this.#running = undefined
    // One listener, as two calls in a row load the document only once.
    this.element.onload = () => void this.#run(host).catch(() => undefined)
    this.element.contentWindow?.location.reload()
  }

  /** True when the page runs and somebody in it listened. News isn't kept for a page that still starts. */
  event(name: string, payload?: unknown): boolean {
    return this.#running?.event(name, payload) ?? false
  }

  call(name: string, args: unknown[]) {
    this.#ask((page) => page.call(name, args))
  }

  answer(name: string, payload?: unknown) {
    this.#ask((page) => page.answer(name, payload))
  }

  /** The first answer of this page, or nothing when it closes without one, goes to whoever opened it. */
  awaitAnswer(onAnswer?: AnswerListener) {
    this.#onAnswer = onAnswer
  }

  /** Answers the page that opened this one. */
  answerOpener(name: string, payload?: unknown): void {
    if (this.speaksFor) return this.speaksFor.answerOpener(name, payload)
    this.opener?.answer(name, payload)
    this.#tellAnswer({ name, payload })
  }

  #tellAnswer(answer?: Answer) {
    const tell = this.#onAnswer
    this.#onAnswer = undefined
    if (this.opener?.isOpen) tell?.(answer)
  }

  close() {
    this.isOpen = false
    this.#running = undefined
    this.element.remove()
    this.#end()
    this.#tellAnswer()
  }

  #ask(ask: (page: RunningPage) => void) {
    if (this.#running) ask(this.#running)
    else if (this.isOpen) this.#waiting.push(ask)
  }
}

/** Pages of other people run in an origin of their own and reach the app by messages only. */
function outsidePage(parent: HTMLElement, address: string): HTMLIFrameElement {
  const element = document.createElement('iframe')
  element.setAttribute('sandbox', 'allow-scripts allow-forms allow-popups')
  element.referrerPolicy = 'no-referrer'
  element.src = address
  parent.append(element)
  return element
}
