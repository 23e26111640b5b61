import type { FrameGroupOptions, Host, Touch, WindowOptions } from '../contract'
import { createWakeLock } from '../device/wake-lock'
import { countsOnPhone, times } from '../taps'
import { takeBackButton } from './browser-history'
import type { Documents } from './documents'
import { Drags } from './drags'
import { createHost } from './host'
import { loadNotice } from './no-connection'
import { NoConnection, type PageView } from './page-view'
import { PhoneWindow } from './phone-window'
import { slide, slideTime } from './place'
import { Users } from './users'
import type { World } from './world'

export interface Failure {
  page: string
  message: string
  stack?: string
}

/** The open windows, and everything that pages of different windows do with each other. */
export class Phone {
  /** The open windows, the one in front last. */
  readonly stack: PhoneWindow[] = []
  readonly failures: Failure[] = []
  readonly users = new Users(this)
  readonly drags = new Drags(this)
  readonly #keepOn = createWakeLock()
  readonly #keepBackButton = takeBackButton({ back: () => this.back(), hasEnded: () => !this.stack.length })
  #isInBackground = false
  /** Whether the last tap was made with a mouse. */
  #hasMouse = matchMedia('(pointer: fine)').matches
  /** When the user last lifted a finger, pressed something or went back. */
  #lastActionAt = -Infinity
  /** When a window last closed without an action of the user. */
  #lastClosedItselfAt = -Infinity

  constructor(
    readonly screen: HTMLElement,
    readonly world: World,
    readonly entry: WindowOptions,
    readonly documents: Documents,
  ) {
    loadNotice()
  }

  get top(): PhoneWindow | undefined {
    return this.stack.at(-1)
  }

  /** Starts the app, or restarts it. */
  start() {
    this.#closeAll()
    this.users.current = this.users.last = ''
    this.world.chrome.showLaunchView()
    this.openWindow(this.entry)
  }

  /** Ends the app. */
  exit() {
    this.#closeAll()
    this.toBackground()
  }

  #closeAll() {
    for (const window of this.stack.splice(0)) window.close()
  }

  /** Shows the phone's home screen. A tap on the app brings it back, or restarts it if it has ended. */
  toBackground() {
    if (this.#isInBackground) return
    this.#isInBackground = true
    this.emit('pause')
    void this.world.chrome.goHome().then(() => {
      this.#isInBackground = false
      if (this.stack.length) this.emit('resume')
      else this.start()
    })
  }

  comeBack() {
    if (this.#isInBackground) this.world.chrome.back()
  }

  find(name: string): PhoneWindow | undefined {
    return this.stack.findLast((window) => window.name === name)
  }

  windowOf(page: PageView): PhoneWindow | undefined {
    return this.stack.find((window) => window.pages().includes(page))
  }

  #pages = () => this.stack.flatMap((window) => window.pages())

  /**
   * Opens a window. If one of that name is open with the same parameters, it comes to the front as it is. With other
   * parameters a new window replaces it.
   */
  openWindow(options: WindowOptions, opener?: PageView): PhoneWindow {
    const open = this.find(options.name)
    if (open && !options.reload && open.shows(options)) return this.#bringForward(open)

    const covered = this.top
    const window = new PhoneWindow(this.screen, options, this.documents, (page) => createHost(this, page), opener)
    window.page.canWait = !covered
    this.stack.push(window)
    this.#order()
    window.arrival = this.#enter(window, covered)
    return window
  }

  /** Waits until the page is drawn, and slides the window in. */
  async #enter(window: PhoneWindow, covered?: PhoneWindow) {
    try {
      await window.page.shown
    } catch (failure) {
      this.#remove(window)
      if (this.top?.element.classList.contains('covered')) this.#uncover()
      return this.tellNotOpened(failure)
    }
    if (!this.stack.includes(window)) return
    const below = this.stack.slice(0, this.stack.indexOf(window))
    const replaced = below.filter(({ name }) => name === window.name)
    replaced.forEach((former) => this.#takeOut(former))
    window.element.classList.add('shown')
    this.noteInFront(window.pages())
    if (window.page.isWaiting) this.world.chrome.removeLaunchView()
    this.refreshScreen()
    if (covered) await slide(window.element, this.#outside(window), 'none', slideTime)
    replaced.forEach((former) => former.close())
    if (covered && this.stack.slice(0, -1).includes(covered)) this.#cover(covered)
  }

  /** The page doesn't exist, or couldn't be loaded. */
  tellNotOpened = (failure: unknown) =>
    this.world.chrome.toast({ msg: failure instanceof NoConnection ? '当前无网络，请稍后重试' : '页面暂未开放' })

  #bringForward(window: PhoneWindow) {
    const covered = this.top
    if (window === covered) return window
    this.stack.splice(this.stack.indexOf(window), 1)
    this.stack.push(window)
    this.#order()
    this.#uncover()
    if (covered) this.#cover(covered)
    return window
  }

  #order() {
    this.stack.forEach((window, i) => (window.element.style.zIndex = String(i + 1)))
  }

  closeWindow(window: PhoneWindow | undefined) {
    if (!window || window === this.stack[0]) return
    const wasTop = window === this.top
    void this.#slideOut(window)
    if (!wasTop) return
    this.#uncover()
    if (!this.#isUserActing()) this.#lastClosedItselfAt = performance.now()
  }

  /**
   * Closes the window of a page that asks for it. If the user goes back while another window is still starting, that one
   * closes instead.
   */
  closeWindowOf(page: PageView) {
    const { top } = this
    const isGivenUp = this.#isUserActing() && top?.page.stage === 'starting' && top.openedAt < this.#lastActionAt
    this.closeWindow(isGivenUp ? top : this.windowOf(page))
  }

  /** Whether the code that runs now is the effect of what the user has just done. */
  #isUserActing = () => performance.now() - this.#lastActionAt < times.effect

  /** Closes all windows above the named one. */
  closeTo(name: string) {
    const keep = this.find(name)
    if (!keep || keep === this.top) return
    const above = this.stack.slice(this.stack.indexOf(keep) + 1)
    const last = above.pop()
    above.forEach((window) => this.#remove(window))
    if (last) void this.#slideOut(last)
    this.#uncover()
  }

  async #slideOut(window: PhoneWindow) {
    const above = this.stack[this.stack.indexOf(window) + 1]
    this.#takeOut(window)
    if (above) {
      // A page may open a window and close its own. Its own stays visible until the new one covers it.
      await above.arrival
    } else {
      await slide(window.element, getComputedStyle(window.element).transform, this.#outside(window), slideTime)
    }
    window.close()
  }

  #takeOut(window: PhoneWindow) {
    for (const page of window.pages()) page.end()
    const at = this.stack.indexOf(window)
    if (at >= 0) this.stack.splice(at, 1)
    window.element.classList.add('gone')
  }

  #remove(window: PhoneWindow) {
    this.#takeOut(window)
    window.close()
  }

  #outside(window: PhoneWindow) {
    const { animation } = window.options
    if (animation === 'none') return 'none'
    return animation === 'from_bottom' ? 'translateY(100%)' : 'translateX(100%)'
  }

  #cover(window: PhoneWindow) {
    window.element.classList.add('covered')
    for (const page of window.pages()) page.event('viewdisappear')
  }

  #uncover() {
    const { top } = this
    if (!top) return
    top.element.classList.remove('covered', 'seen')
    this.noteInFront(top.pages())
    this.refreshScreen()
    this.tellAppeared()
  }

  /** Tells the pages in front to load again what may have changed. */
  tellAppeared() {
    for (const page of this.top?.pages() ?? []) page.event('viewappear')
  }

  /** Notes since when these pages have been in front, and moves the keyboard focus there. */
  noteInFront(pages: PageView[]) {
    for (const page of pages) page.inFrontSince = performance.now()
    this.focusFront()
  }

  /** Gives the keyboard focus to the page in front. On a touch screen this could open the screen's keyboard. */
  focusFront() {
    if (this.#hasMouse) requestIdleCallback(() => this.#focusFront(), { timeout: 300 })
  }

  #focusFront() {
    const shown = this.top?.shownPages() ?? []
    const focused = shown.find(({ element }) => element === document.activeElement)?.element
    // The user may be typing in a search field while the frame below it starts anew.
    const isTyping = focused?.contentDocument?.activeElement?.matches('input, textarea')
    if (isTyping || !document.activeElement?.matches('body, iframe')) return
    const front = shown.at(-1)?.element
    if (front !== focused) front?.focus({ preventScroll: true })
  }

  /** Sets the status bar, the orientation and the wake lock as the pages in front want them. */
  refreshScreen() {
    if (this.top) this.world.chrome.setStatusBar(this.top.statusBar)
    const isLandscape = this.top?.orientation === 'landscape'
    if (isLandscape !== this.screen.classList.contains('landscape')) this.noteInFront(this.top?.pages() ?? [])
    this.screen.classList.toggle('landscape', isLandscape)
    this.#keepOn(this.#pages().some((page) => page.screen.keepOn))
  }

  reload(page: PageView) {
    page.reload().catch(this.tellNotOpened)
  }

  /** The phone is online again, or has another connection. Waiting pages start, and the others get an event. */
  reconnect() {
    this.documents.renew()
    this.#pages().forEach(async (page) => {
      // A page that is starting now may still fail because there was no connection.
      await page.shown.catch(() => undefined)
      if (page.isWaiting) this.reload(page)
      else page.eventOnceRunning('online')
    })
  }

  /** Sends an event of the phone to all pages that run; true if one of them has a listener. */
  emit(name: string, payload?: unknown) {
    return this.#pages().filter((page) => page.event(name, payload)).length > 0
  }

  /** Sends an event of a page to all pages. Those that are still starting get it later. */
  sendEvent(name: string, payload: unknown) {
    for (const window of this.stack) window.lastNews.set(name, payload)
    for (const page of this.#pages()) page.eventOnceRunning(name, payload)
  }

  /** The user touches a thing on a page. Loads what will probably open, and returns whether the tap counts. */
  touch(page: PageView, touch: Touch, kind: string) {
    this.#hasMouse = touch.isMouse
    this.documents.prepareFor(page.start.page, kind)
    const { left, top } = page.element.getBoundingClientRect()
    const shownSince = Math.max(page.inFrontSince, this.world.chrome.changedAt)
    return countsOnPhone({ ...touch, x: left + touch.x, y: top + touch.y }, performance.now() - shownSince)
  }

  lift = () => {
    this.#lastActionAt = performance.now()
    this.#keepBackButton()
  }

  /** The back key. False if a window has just closed by itself: the key was meant for that window, and does nothing. */
  back(): boolean {
    this.#lastActionAt = performance.now()
    if (this.#isInBackground || this.world.chrome.back()) return true
    if (this.#lastActionAt - this.#lastClosedItselfAt < times.reaction) return false
    this.#goBack()
    return true
  }

  /** Closes a popup that is still starting, or lets a page handle the key, or closes the window. */
  #goBack() {
    const { top } = this
    if (!top) return
    // Only a popup whose answer a page awaits. The window may need the other frames.
    const starting = [...top.frames.values()].findLast((frame) => frame.stage === 'starting' && frame.isAwaited)
    if (starting) return top.closeFrame(starting.start.frame)
    const isHandled = top.shownPages().findLast((page) => page.event('keyback'))
    if (!isHandled) this.closeWindow(top)
  }

  openGroup(page: PageView, options: FrameGroupOptions, onIndex: Parameters<Host['openFrameGroup']>[1]) {
    this.windowOf(page)?.openGroup(
      options,
      (shown) => {
        this.refreshScreen()
        try {
          if (page.isOpen) onIndex?.(shown)
        } catch (failure) {
          this.report(page, failure as Error)
        }
      },
      page,
    )
  }

  report(page: PageView, { message, stack }: { message: string; stack?: string }) {
    const failure = { page: page.start.page, message, stack }
    this.failures.push(failure)
    if (import.meta.env.DEV) console.error(`${failure.page}: ${stack ?? message}`)
  }
}
