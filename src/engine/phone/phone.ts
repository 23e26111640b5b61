import type { Finger, FrameGroupOptions, Host, WindowOptions } from '../contract'
import { createWakeLock } from '../device/wake-lock'
import { onItsWay } from '../taps'
import type { World } from './world'
import { takeBackButton } from './browser-history'
import type { Documents } from './documents'
import { createHost } from './host'
import { loadNotice } from './no-connection'
import { NoConnection, type PageView } from './page-view'
import { PhoneWindow } from './phone-window'
import { slide } from './place'

const slideTime = 280

/** What a tap does itself happens within so many milliseconds. */
const atOnce = 150

/** A drag from this far left, in pixels, means to go back. */
const edge = 32

export interface Failure {
  page: string
  message: string
  stack?: string
}

/** The window stack, and what reaches across windows. */
export class Phone {
  readonly stack: PhoneWindow[] = []
  readonly failures: Failure[] = []
  readonly #keepOn = createWakeLock()
  readonly #keepBackButton = takeBackButton({ back: () => this.back(), hasEnded: () => !this.stack.length })
  /** Who is logged in, as the pages say; empty for a guest. */
  user = ''
  /** Who was last: a guest may be the same person. */
  lastUser = ''
  #isAway = false
  /** When the user last lifted a finger or went back: what closes later than that closes by itself. */
  #actedAt = -Infinity
  /** Whether the last tap was that of a mouse. */
  #hasMouse = matchMedia('(pointer: fine)').matches
  /** When a window last closed by itself. */
  #vanishedAt = -Infinity
  #drag?: { move(distance: number): void; end(distance: number, speed: number): void }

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

  /** Ends whatever runs and opens the entry page. */
  start() {
    this.#closeAll()
    this.user = this.lastUser = ''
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

  /** Puts the app into the background; it returns, or starts anew if it was ended, when the user taps it. */
  toBackground() {
    if (this.#isAway) return
    this.#isAway = true
    this.tellAll('pause')
    void this.world.chrome.goHome().then(() => {
      this.#isAway = false
      if (this.stack.length) this.tellAll('resume')
      else this.start()
    })
  }

  comeBack() {
    if (this.#isAway) this.world.chrome.back()
  }

  find(name: string): PhoneWindow | undefined {
    return this.stack.findLast((window) => window.name === name)
  }

  windowOf(page: PageView): PhoneWindow | undefined {
    return this.stack.find((window) => window.pages().includes(page))
  }

  /**
   * An open window of that name comes forward as it was left, unless it should show something else: then a new one takes
   * its place.
   */
  openWindow(options: WindowOptions, opener?: PageView): PhoneWindow {
    const open = this.find(options.name)
    if (open && !options.reload && open.shows(options)) return this.#bringForward(open)

    const covered = this.top
    const window = new PhoneWindow(this.screen, options, this.documents, (page) => this.#hostFor(page), opener)
    window.page.isPart = !covered
    this.stack.push(window)
    this.#order()
    window.arrival = this.#enter(window, covered)
    return window
  }

  /** The window slides in as soon as there is something to see on it. */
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
    this.come(window.pages())
    if (window.page.isWaiting) this.world.chrome.removeLaunchView()
    this.refreshScreen()
    if (covered) await slide(window.element, this.#outside(window), 'none', slideTime)
    replaced.forEach((former) => former.close())
    if (covered && this.stack.slice(0, -1).includes(covered)) this.#cover(covered)
  }

  /** Some ways lead to screens that nobody has built yet, others to some that can't be fetched just now. */
  tellNotOpened = (failure: unknown) =>
    this.world.chrome.toast({ msg: failure instanceof NoConnection ? '当前无网络，请稍后重试' : '页面暂未开放' })

  /**
   * Says who is logged in now; true when it is somebody else than before. What somebody has open when they log out is theirs,
   * and so is what is opened from there: they find it again, and for anybody else it closes. `own` is the page that says so.
   */
  handOver(user: string, own: PageView): boolean {
    const isOther = Boolean(user && this.lastUser && user !== this.lastUser)
    const others = this.stack.slice(1)
    const markAll = (isLeft: boolean) => {
      for (const page of others.flatMap((window) => window.pages())) page.isLeft = isLeft
    }
    if (this.user) markAll(true)
    if (isOther) this.clearAway(own, [this.stack[0], ...others.filter(({ page }) => page.isLeft)])
    if (user) markAll(false)
    this.user = user
    this.lastUser = user || this.lastUser
    return isOther
  }

  /** Closes windows and the phone's own sheets, and neither they nor the tabs of the main one finish what they have begun. */
  clearAway(own: PageView, windows = [...this.stack]) {
    while (this.world.chrome.back());
    for (const page of windows.flatMap((window) => window.pages())) page.isDropped = page !== own
    for (const element of this.screen.querySelectorAll('.closed')) if (!element.contains(own.element)) element.remove()
    for (const window of windows) this.closeWindow(window)
  }

  closeWindow(window: PhoneWindow | undefined) {
    if (!window || window === this.stack[0]) return
    const wasTop = window === this.top
    this.#slideOut(window)
    if (!wasTop) return
    this.#uncover()
    if (!this.#isUsers()) this.#vanish()
  }

  /** Closes the window of a page that asks for it. */
  closeFor(page: PageView) {
    const { top } = this
    // Whoever goes back while the next page is still coming has given that up, and stays where they are.
    const isGivenUp = this.#isUsers() && top?.page.stage === 'coming' && top.openedAt < this.#actedAt
    this.closeWindow(isGivenUp ? top : this.windowOf(page))
  }

  /** Whether what happens now is what the user has just done. */
  #isUsers = () => performance.now() - this.#actedAt < atOnce

  /** The window has gone by itself: who was on the way to something on it doesn't mean what lies below. */
  #vanish() {
    this.#vanishedAt = performance.now()
    for (const page of this.top?.pages() ?? []) page.cameAt = this.#vanishedAt
  }

  /** Closes every window above the one of that name. */
  closeTo(name: string) {
    const keep = this.find(name)
    if (!keep || keep === this.top) return
    const above = this.stack.slice(this.stack.indexOf(keep) + 1)
    const last = above.pop()
    above.forEach((window) => this.#remove(window))
    if (last) this.#slideOut(last)
    this.#uncover()
  }

  async #slideOut(window: PhoneWindow) {
    const above = this.stack[this.stack.indexOf(window) + 1]
    this.#takeOut(window)
    if (above) {
      // Whoever opens a window and closes their own shows nothing of what lies below both.
      await above.arrival
    } else {
      await slide(window.element, getComputedStyle(window.element).transform, this.#outside(window), slideTime)
    }
    window.close()
  }

  #takeOut(window: PhoneWindow) {
    this.guard()
    for (const page of window.pages()) page.leave()
    const at = this.stack.indexOf(window)
    if (at >= 0) this.stack.splice(at, 1)
    // It may still be seen sliding out; journeys look for the one that takes its place.
    window.element.classList.add('gone')
  }

  #remove(window: PhoneWindow) {
    this.#takeOut(window)
    window.close()
  }

  #bringForward(window: PhoneWindow) {
    const covered = this.top
    if (window === covered) return window
    this.stack.splice(this.stack.indexOf(window), 1)
    this.stack.push(window)
    this.#order()
    this.#uncover()
    this.come(window.pages())
    if (covered) this.#cover(covered)
    return window
  }

  /** Keys are for the page in front. Where there are only fingers, a field there would bring up a keyboard by that. */
  focusFront() {
    if (this.#hasMouse) requestIdleCallback(() => this.#focusFront(), { timeout: 300 })
  }

  #focusFront() {
    const shown = this.top?.shownPages() ?? []
    const focused = shown.find(({ element }) => element === document.activeElement)?.element
    // Whoever types above a list goes on when that is drawn anew.
    const isTyping = focused?.contentDocument?.activeElement?.matches('input, textarea')
    if (isTyping || !document.activeElement?.matches('body, iframe')) return
    const front = shown.at(-1)?.element
    if (front !== focused) front?.focus({ preventScroll: true })
  }

  /** These pages lie where others were. */
  come(pages: PageView[]) {
    for (const page of pages) page.cameAt = performance.now()
    this.focusFront()
    this.guard(pages[0] && this.windowOf(pages[0]))
  }

  #cover(window: PhoneWindow) {
    window.element.classList.add('covered')
    for (const page of window.pages()) page.event('viewdisappear')
  }

  #uncover() {
    const { top } = this
    if (!top) return
    top.element.classList.remove('covered', 'seen')
    this.focusFront()
    this.refreshScreen()
    this.lookAgain()
  }

  /** The user sees what is in front again: another window lay above it, or somebody else had the phone in their hands. */
  lookAgain() {
    for (const page of this.top?.pages() ?? []) page.event('viewappear')
  }

  #order() {
    this.stack.forEach((window, i) => (window.element.style.zIndex = String(i + 1)))
  }

  #outside(window: PhoneWindow) {
    const { animation } = window.options
    if (animation === 'none') return 'none'
    return animation === 'from_bottom' ? 'translateY(100%)' : 'translateX(100%)'
  }

  /** The screen is as the window in front wants it. */
  refreshScreen() {
    if (this.top) this.world.chrome.setStatusBar(this.top.statusBar)
    const isLying = this.top?.orientation === 'landscape'
    if (isLying !== this.screen.classList.contains('lying')) this.world.chrome.guard(true)
    this.screen.classList.toggle('lying', isLying)
    this.#keepOn(this.#pages().some((page) => page.screen.keepOn))
  }

  #hostFor(page: PageView): Host {
    return createHost(this, page)
  }

  reload(page: PageView) {
    page.reload().catch(this.tellNotOpened)
  }

  /** A finger lies on something: what it will open can come while it is lifted. False when it can't be meant. */
  touch(page: PageView, thing: string, finger: Finger) {
    const { left, top } = page.element.getBoundingClientRect()
    const canBeMeant = finger.canBeMeant && performance.now() - page.cameAt > onItsWay
    this.#hasMouse = Boolean(finger.isMouse)
    this.documents.prepareFor(page.start.page, thing)
    return this.world.chrome.touch({ ...finger, x: left + finger.x, y: top + finger.y, canBeMeant })
  }

  lift = () => {
    this.#actedAt = performance.now()
    this.#keepBackButton()
  }

  /** Something else lies under the finger now, unless that happened in a covered window. */
  guard(window = this.top) {
    if (window === this.top) this.world.chrome.guard()
  }

  /** There is a connection again, or another one: what waits for it starts, and every page hears of it. */
  connect() {
    this.documents.renew()
    this.#pages().forEach(async (page) => {
      // Who still starts may have met none before.
      await page.shown.catch(() => undefined)
      if (page.isWaiting) this.reload(page)
      else page.tell('online')
    })
  }

  /**
   * What the phone tells every open page, covered ones included; true when somebody listened. Who starts later finds things
   * as they are by then.
   */
  tellAll(name: string, payload?: unknown) {
    return this.#pages().filter((page) => page.event(name, payload)).length > 0
  }

  /** What a page tells all others. Who still starts hears it, too: it may have read before what is no longer so. */
  spread(name: string, payload: unknown) {
    for (const window of this.stack) window.heard.set(name, payload)
    for (const page of this.#pages()) page.tell(name, payload)
  }

  #pages = () => this.stack.flatMap((window) => window.pages())

  /** The back key. False when it was for a window that has just closed by itself. */
  back(): boolean {
    this.#actedAt = performance.now()
    if (this.#isAway || this.world.chrome.back()) return true
    if (this.#actedAt - this.#vanishedAt < onItsWay) return false
    this.#goBack()
    return true
  }

  /** Whoever listens on the window in front comes first, then the window itself. */
  #goBack() {
    const { top } = this
    if (!top) return
    const coming = [...top.frames.values()].findLast((frame) => frame.stage === 'coming' && frame.isAwaited)
    if (coming) return top.closeFrame(coming.start.frame)
    const isTaken = top.shownPages().findLast((page) => page.event('keyback'))
    if (!isTaken && top.options.backKey !== false) this.closeWindow(top)
  }

  /** A sideways drag turns the group that holds the page or, from the left edge, takes the window away. */
  dragStart(page: PageView, { x, toRight }: { x: number; toRight: boolean }): boolean {
    const window = this.windowOf(page)
    if (!window || window.orientation === 'landscape') return false
    const group = window.groupOf(page)
    const isBack =
      toRight && page.element.getBoundingClientRect().left - this.screen.getBoundingClientRect().left + x < edge
    if (isBack && window !== this.stack[0] && window.options.swipeBack !== false) {
      this.#drag =
        window !== this.top || window.shownPages().some((shown) => shown.hears('keyback'))
          ? this.#dragAsBackKey()
          : this.#dragAway(window)
    } else if (group?.canTurn(toRight)) {
      this.#drag = {
        move: (distance) => group.drag(distance),
        end: (distance, speed) => group.release(distance, speed),
      }
    } else {
      return false
    }
    return true
  }

  dragMove(distance: number) {
    this.#drag?.move(distance)
  }

  dragEnd(distance: number, speed: number) {
    this.#actedAt = performance.now()
    this.#drag?.end(distance, speed)
    this.#drag = undefined
  }

  #isFarEnough = (distance: number, speed: number) => distance > this.screen.clientWidth / 3 || speed > 0.4

  /**
   * A page that has a use for the back key keeps its window, whichever way the user wants to go back, and so does one over
   * which another is still coming.
   */
  #dragAsBackKey = () => ({
    move() {},
    end: (distance: number, speed: number) => this.#isFarEnough(distance, speed) && this.back(),
  })

  #dragAway(window: PhoneWindow) {
    const below = this.stack[this.stack.indexOf(window) - 1]
    below.element.classList.add('seen')
    return {
      move: (distance: number) => (window.element.style.transform = `translateX(${Math.max(0, distance)}px)`),
      end: (distance: number, speed: number) => {
        if (this.#isFarEnough(distance, speed)) return this.closeWindow(window)
        const from = window.element.style.transform
        window.element.style.transform = ''
        void slide(window.element, from, 'none', slideTime / 2).then(() => below.element.classList.remove('seen'))
      },
    }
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
