/**
 * The types that the phone and its pages share. Both have the same origin and call each other directly: the phone gives
 * each page a `Host`, and the page returns a `RunningPage`. All arguments are plain data, and the receiver copies them.
 */
import type { Device } from './device/types'
import type { Partners } from './partners/types'

/** Any record that can be written as JSON. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Plain = Record<string, any>

/** In CSS pixels of the window. A side that is missing or "auto" ends at the window's edge. */
export interface Rect {
  x?: number
  y?: number
  w?: number | 'auto'
  h?: number | 'auto'
  /** If there is no `h`: the space between the lower side and the window's edge. */
  below?: number
}

interface PageOptions {
  name: string
  /** The page's path, such as `pelDogoodsVux/pelDosearchVux`. */
  page: string
  pageParam?: Plain
  /**
   * The name of the page for screen readers, until the page shows a heading. Left out, a frame has the name of its window.
   */
  title?: string
  background?: string
  /** Whether the page scrolls elastically at its ends. */
  bounces?: boolean
  /** Start the page anew if a window or frame of that name is open already. */
  reload?: boolean
  /**
   * The page is the content of its window, such as a list below a header. Its answers go to the page that opened the
   * window.
   */
  isContent?: boolean
}

export interface WindowOptions extends PageOptions {
  /** `from_bottom` or `none`; by default the window comes from the right. */
  animation?: string | null
  /** Whether the back gesture closes the window; true by default. */
  swipeBack?: boolean
}

export interface FrameOptions extends PageOptions {
  rect?: Rect
  /** A frame of a higher level lies above the others; 0 by default. */
  level?: number
}

export interface FrameGroupOptions {
  name: string
  rect?: Rect
  frames: PageOptions[]
  index?: number
  /** This many neighbours on each side of the shown frame start too. With 0 a frame starts when it is first shown. */
  preload?: number
  background?: string
}

/** A popup's answer to the page that opened it. */
export interface Answer {
  name: string
  payload?: unknown
}

/** Gets the first answer of a page, or `undefined` if the page closes without one. */
export type AnswerListener = (answer?: Answer) => void

export interface GroupIndex {
  index: number
  name: string
}

export interface StatusBarStyle {
  /** `dark` text for light pages, `light` text for dark ones. */
  style: 'dark' | 'light'
  color?: string
}

/** The screen settings of a page. */
export interface ScreenOptions {
  /** Applies while the page's window is in front. */
  orientation?: 'portrait' | 'landscape'
  /** Keeps the screen on while the page is open. */
  keepOn?: boolean
}

export interface ToastOptions {
  msg: string
  duration?: number
  location?: 'top' | 'middle' | 'bottom'
}

/** The spot that a finger or a mouse touches, and the thing there. */
export interface Touch {
  /** In pixels, from the left edge of the page. */
  x: number
  /** In pixels, from the top of the page. */
  y: number
  /** How long the touched thing has been there, in milliseconds. */
  age: number
  isBackArrow: boolean
  isMouse: boolean
}

/** The functions of the phone for a page. Without the name of a window, they apply to the page's own window. */
export interface Host {
  device: Device
  partners: Partners

  openWin(options: WindowOptions, onAnswer?: AnswerListener): void
  /** Without a name it closes the page's own window. */
  closeWin(name?: string): void
  /** Closes all windows above the named one. Does nothing if that isn't open. */
  closeToWin(name: string): void
  windowNames(): string[]

  openFrame(options: FrameOptions, onAnswer?: AnswerListener): void
  /** Without a name it closes the page's own frame. */
  closeFrame(name?: string): void
  /** The frames that are open in the page's window, except those in groups. */
  frameNames(): string[]
  setFrame(name: string, change: { rect?: Rect; hidden?: boolean }): void

  openFrameGroup(options: FrameGroupOptions, onIndex?: (shown: GroupIndex) => void): void
  closeFrameGroup(name: string): void
  setFrameGroup(name: string, change: { rect?: Rect; hidden?: boolean }): void
  setFrameGroupIndex(name: string, index: number, slide?: boolean): void

  /**
   * Calls a function that another page exposes. Window '' is the page's own window, frame '' is the page of the window
   * itself.
   */
  execScript(window: string, frame: string, name: string, args: unknown[]): void
  /** Sends an event to all open pages, the sender included. */
  sendEvent(name: string, payload?: unknown): void
  /** The latest payload of such an event since the page's window was opened. */
  lastNews(name: string): unknown
  /** Answers the page that opened this one. For the content of a window, that is the page that opened the window. */
  answer(name: string, payload?: unknown): void

  /** Starts the page anew with the same parameters. */
  reload(): void
  /**
   * Tells the phone that the user touches something. Things of the same kind lead to the same page, which the phone loads
   * ahead. Returns whether the tap counts.
   */
  touch(touch: Touch, kind: string): boolean
  /** The user has lifted a finger, or pressed something with a key or a screen reader. */
  lift(): void
  /** This page is a popup that slides out: from now on taps go to the page below. */
  letThrough(): void
  setStatusBar(style: StatusBarStyle): void
  /** Fields that are missing keep their value. */
  setScreen(options: ScreenOptions): void
  removeLaunchView(fade?: number): void
  /** Does the same as the back key: closes whatever is in front, unless a page listens for the key. */
  back(): void
  /** Ends the app without asking the user. */
  closeApp(): void
  restartApp(): void

  toast(options: ToastOptions): void
  alert(options: { title?: string; msg: string; button?: string }): Promise<void>
  /** The index of the tapped button. */
  confirm(options: { title?: string; msg: string; buttons?: string[] }): Promise<number>
  /** The index of the tapped button, or −1 if the user cancels. */
  actionSheet(options: { title?: string; buttons: string[]; cancel?: string }): Promise<number>
  showProgress(options?: { title?: string; text?: string; modal?: boolean }): void
  hideProgress(): void

  /** Offers a sideways drag to the phone. False if the phone has no use for it. */
  dragStart(drag: { x: number; toRight: boolean }): boolean
  dragMove(distance: number): void
  dragEnd(distance: number, speed: number): void

  /** False once the user has closed the page. Its code may still run until its work is finished, but nobody sees it. */
  isOpen(): boolean
  /**
   * Keeps the document of a closed page until this promise has settled, so that the page can still send events about
   * the result.
   */
  finish<Work extends Promise<unknown>>(work: Work): Work
  /** The id of the user who is logged in; empty for a guest. */
  user(): string
  /** The id of the user who was logged in last, also after a logout. */
  lastUser(): string
  /**
   * Sets the user who is logged in. If another user was logged in before, it returns true and closes all windows of
   * that user, without waiting for their work. The page that calls this may be closed already.
   */
  setUser(user: string): boolean
  /**
   * Closes all windows above the main one, without waiting for their work. Used at a logout, as another person may use
   * the phone next.
   */
  closeAllWindows(): void

  /** Reports an uncaught failure. It appears in the console in development, and fails a journey. */
  reportFailure(failure: { message: string; stack?: string }): void
}

/** The data with which a page starts. */
export interface PageStart {
  window: string
  /** Empty for the page of a window. */
  frame: string
  page: string
  pageParam: Plain
  title: string
  bounces: boolean
  /** The distance between the upper edges of window and page, in pixels; 0 by default. */
  top?: number
}

/** The functions of a running page that the phone calls. */
export interface RunningPage {
  /** Sends an event to the page; true if it has a listener. */
  event(name: string, payload?: unknown): boolean
  /** Whether the page has a listener for an event. */
  listensTo(name: string): boolean
  call(name: string, args: unknown[]): void
  answer(name: string, payload?: unknown): void
}

/** These functions are globals of every page's document. */
export interface PageDocument {
  /** Loads the code of a page ahead of time; false if it can't be loaded. */
  preparePage(page: string): Promise<boolean>
  /** `undefined` if the page's code can't be loaded. */
  startPage(start: PageStart, host: Host): Promise<RunningPage | undefined>
}
