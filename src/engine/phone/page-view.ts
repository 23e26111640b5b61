import type { Answer, AnswerListener, Host, PageStart, RunningPage, ScreenOptions, StatusBarStyle } from '../contract'
import { startIn, type Documents } from './documents'
import { showNoConnection } from './no-connection'

/** The page's code couldn't be loaded. */
export class NoConnection extends Error {}

/** A page on the phone, from its opening until its document is removed. */
export class PageView {
  element: HTMLIFrameElement
  /** Resolves when the page is drawn or closed. Fails if it doesn't exist or couldn't be loaded. */
  readonly shown: Promise<void>
  /**
   * - `starting`: not drawn yet.
   * - `leaving`: a popup that slides out. Taps go to the page below.
   * - `closed`: its code may still open another page, but only in the same turn.
   * - `ended`: its code changes nothing on the screen any more. Work that it has begun goes on.
   */
  stage: 'starting' | 'shown' | 'leaving' | 'closed' | 'ended' = 'starting'
  /** The document is removed without waiting for the page's work. */
  dropsWork = false
  /** Belongs to a user who has logged out. It closes if another user logs in. */
  isFormerUsers: boolean
  /** Without a connection it shows a notice and waits. Other pages don't open then. */
  canWait = false
  isWaiting = false
  /** When the page was opened, or when the page above it was closed. */
  inFrontSince = -Infinity
  /** The page of its window, if this is the window's content. */
  contentOf?: PageView
  statusBar?: StatusBarStyle
  readonly screen: ScreenOptions = {}
  #running?: RunningPage
  /** The old document, which is shown until the page has started anew. */
  #former?: HTMLIFrameElement
  #resolveClosed!: () => void
  #onAnswer?: AnswerListener
  /** Calls that are made when the page runs. */
  #pending: ((page: RunningPage) => void)[] = []
  /** Work that has to be finished before the document is removed. */
  readonly #work = new Set<Promise<unknown>>()

  constructor(
    readonly documents: Documents,
    parent: HTMLElement,
    readonly start: PageStart,
    public opener: PageView | undefined,
    readonly hostFor: (page: PageView) => Host,
  ) {
    this.isFormerUsers = opener?.isFormerUsers ?? false
    this.element = this.#place(parent)
    const closed = new Promise<void>((resolve) => (this.#resolveClosed = resolve))
    this.shown = Promise.race([closed, this.#begin()])
    this.shown.catch(() => undefined)
  }

  #place(parent: HTMLElement) {
    const { window, frame, page } = this.start
    const element = this.documents.place(parent, page, this.opener?.start.page)
    Object.assign(element.dataset, { window, frame, page })
    return element
  }

  async #begin() {
    try {
      await this.#run()
    } catch (failure) {
      if (!this.canWait || !(failure instanceof NoConnection)) throw failure
      this.isWaiting = true
      showNoConnection(this.element, () => this.hostFor(this).reload())
    }
    if (this.isOpen) this.stage = 'shown'
  }

  async #run() {
    const host = this.hostFor(this)
    // Waits a moment, because the caller sets `canWait`, `contentOf` and the listener for the answer after `new PageView`.
    await undefined
    try {
      const running = await startIn(this.element, this.start, host)
      if (!this.isOpen) return
      if (!running) throw new NoConnection()
      this.#running = running
      for (const call of this.#pending.splice(0)) call(running)
    } catch (failure) {
      if (this.isOpen && !(failure instanceof NoConnection)) host.reportFailure(failure as Error)
      throw failure
    }
  }

  /** Starts the page anew, in a new document and with the same parameters. If that fails, the page stays as it is. */
  async reload() {
    const former = this.element
    const running = this.#running
    const isStarting = this.#former || !(running || this.isWaiting)
    if (isStarting) return

    this.#former = former
    this.#running = undefined
    this.element = this.#place(former.parentElement!)
    this.element.style.cssText = former.style.cssText
    this.element.hidden = former.hidden
    try {
      await this.#run()
      this.isWaiting = false
      former.remove()
    } catch (failure) {
      this.element.remove()
      this.element = former
      this.#running = running
      throw failure
    } finally {
      this.#former = undefined
    }
  }

  /** Sends an event, unless the page is still starting. True if it has a listener. */
  event(name: string, payload?: unknown): boolean {
    return this.#running?.event(name, payload) ?? false
  }

  /** Sends an event. A page that is still starting gets it later. */
  eventOnceRunning(name: string, payload?: unknown) {
    this.#onceRunning((page) => page.event(name, payload))
  }

  listensTo = (name: string): boolean => this.#running?.listensTo(name) ?? false

  call(name: string, args: unknown[]) {
    this.#onceRunning((page) => page.call(name, args))
  }

  answer(name: string, payload?: unknown) {
    this.#onceRunning((page) => page.answer(name, payload))
  }

  #onceRunning(call: (page: RunningPage) => void) {
    if (this.#running) call(this.#running)
    else if (this.isOpen) this.#pending.push(call)
  }

  /**
   * Sets who gets the answers. An open page that is opened again belongs to its new opener. `onAnswer` gets the first
   * answer, or `undefined` if the page closes without one.
   */
  awaitAnswer(opener: PageView, onAnswer?: AnswerListener) {
    this.#tellAnswer()
    this.opener = opener
    this.#onAnswer = onAnswer
  }

  get isOpen() {
    return this.stage !== 'closed' && this.stage !== 'ended'
  }

  /** Whether the opener waits for an answer. */
  get isAwaited() {
    return this.#onAnswer !== undefined
  }

  answerOpener(name: string, payload?: unknown): void {
    if (this.contentOf) return this.contentOf.answerOpener(name, payload)
    this.opener?.answer(name, payload)
    this.#tellAnswer({ name, payload })
  }

  #tellAnswer(answer?: Answer) {
    const tell = this.#onAnswer
    this.#onAnswer = undefined
    if (this.opener?.isOpen) tell?.(answer)
  }

  /** Keeps the document until this work is done, and one more turn: the page may send an event or begin more work then. */
  finish<Work extends Promise<unknown>>(work: Work): Work {
    const done = work.catch(() => undefined).then(() => new Promise((resolve) => setTimeout(resolve)))
    this.#work.add(done)
    void done.then(() => this.#work.delete(done))
    return work
  }

  /** To be called as soon as the user closes the page, as its window is visible until it has slid out. */
  end() {
    setTimeout(() => (this.stage = 'ended'))
  }

  /** Hides the page, and removes its document when its work is finished. */
  async close() {
    if (this.isOpen) this.stage = 'closed'
    this.end()
    this.#running = undefined
    this.#former?.remove()
    this.#resolveClosed()
    this.#tellAnswer()
    const { element } = this
    element.contentWindow?.dispatchEvent(new Event('pagehide'))
    element.classList.add('closed')
    delete element.dataset.window
    while (this.#work.size && !this.dropsWork) await Promise.all(this.#work)
    element.remove()
  }
}
