import type { Answer, AnswerListener, Host, PageStart, RunningPage, ScreenWish, StatusBarStyle } from '../contract'
import { startIn, type Documents } from './documents'
import { showNoConnection } from './no-connection'

/** Why a page doesn't start that could be fetched with a connection. */
export class NoConnection extends Error {}

/** One page on the phone, from the moment it is asked for until it is closed. */
export class PageView {
  element: HTMLIFrameElement
  /** Settles when the page is drawn or closed; fails when there is no such page, or no connection to fetch it. */
  readonly shown: Promise<void>
  /** What isn't drawn yet, or moves out already, is in nobody's way. */
  stage: 'coming' | 'shown' | 'leaving' | 'closed' = 'coming'
  /** The user has closed it: what it still does moves nothing on the screen. */
  isOver = false
  /** What it has begun isn't finished any more when it closes. */
  isDropped = false
  /** Somebody has logged out who had it open, or the page from which it was opened. */
  isLeft: boolean
  /** A part of its window, which would be empty without it, says that there is no connection, and waits for one. */
  isPart = false
  isWaiting = false
  /** When it came to lie over something else. */
  cameAt = -Infinity
  /** The page of the window for which this one speaks. */
  speaksFor?: PageView
  statusBar?: StatusBarStyle
  readonly screen: ScreenWish = {}
  #running?: RunningPage
  /** What stays in sight until the page has started anew. */
  #former?: HTMLIFrameElement
  #end!: () => void
  /** Who waits for what this page answers. */
  #onAnswer?: AnswerListener
  /** What was asked of the page before it ran. */
  #waiting: ((page: RunningPage) => void)[] = []
  /** What has to be finished when the page closes. */
  readonly #work = new Set<Promise<unknown>>()

  constructor(
    readonly documents: Documents,
    parent: HTMLElement,
    readonly start: PageStart,
    public opener: PageView | undefined,
    readonly hostFor: (page: PageView) => Host,
  ) {
    this.isLeft = opener?.isLeft ?? false
    this.element = this.#place(parent)
    const closed = new Promise<void>((end) => (this.#end = end))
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
      if (!this.isPart || !(failure instanceof NoConnection)) throw failure
      this.isWaiting = true
      showNoConnection(this.element, () => this.hostFor(this).reload())
    }
    if (this.isOpen) this.stage = 'shown'
  }

  async #run() {
    const host = this.hostFor(this)
    // Whoever opens the page finishes first.
    await undefined
    try {
      const running = await startIn(this.element, this.start, host)
      if (!this.isOpen) return
      if (!running) throw new NoConnection()
      this.#running = running
      for (const ask of this.#waiting.splice(0)) ask(running)
    } catch (failure) {
      if (this.isOpen && !(failure instanceof NoConnection)) host.reportFailure(failure as Error)
      throw failure
    }
  }

  /** Starts anew in a fresh document, with the parameters it had. Without a connection it may fail, and stays as it is. */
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

  /** True when the page runs and somebody in it listened. */
  event(name: string, payload?: unknown): boolean {
    return this.#running?.event(name, payload) ?? false
  }

  hears = (name: string): boolean => this.#running?.hears(name) ?? false

  /** News of other pages. Who still starts hears it then. */
  tell(name: string, payload?: unknown) {
    this.#ask((page) => page.event(name, payload))
  }

  call(name: string, args: unknown[]) {
    this.#ask((page) => page.call(name, args))
  }

  answer(name: string, payload?: unknown) {
    this.#ask((page) => page.answer(name, payload))
  }

  /**
   * Answers go to whoever opened the page last. `onAnswer` gets the first one, or nothing when the page closes without
   * one.
   */
  awaitAnswer(opener: PageView, onAnswer?: AnswerListener) {
    this.#tellAnswer()
    this.opener = opener
    this.#onAnswer = onAnswer
  }

  get isOpen() {
    return this.stage !== 'closed'
  }

  /** Whether somebody hears of its answer, or that there won't be one. */
  get isAwaited() {
    return this.#onAnswer !== undefined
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

  /** The server's answer may have consequences that others should hear of, and these may begin something more. */
  finish<Work extends Promise<unknown>>(work: Work): Work {
    const told = work.catch(() => undefined).then(() => new Promise((told) => setTimeout(told)))
    this.#work.add(told)
    void told.then(() => this.#work.delete(told))
    return work
  }

  /** The user goes. Whoever closes its own page may still say, in the same turn, what comes next. */
  leave() {
    setTimeout(() => (this.isOver = true))
  }

  /** Settles when the page has finished what it has begun. Until then it stays, and nobody sees or finds it. */
  async close() {
    this.leave()
    this.stage = 'closed'
    this.#running = undefined
    this.#former?.remove()
    this.#end()
    this.#tellAnswer()
    const { element } = this
    element.contentWindow?.dispatchEvent(new Event('pagehide'))
    element.classList.add('closed')
    delete element.dataset.window
    while (this.#work.size && !this.isDropped) await Promise.all(this.#work)
    element.remove()
  }

  #ask(ask: (page: RunningPage) => void) {
    if (this.#running) ask(this.#running)
    else if (this.isOpen) this.#waiting.push(ask)
  }
}
