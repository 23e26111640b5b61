/**
 * The types on which the phone and its pages agree. Both live on one origin and call each other directly: the phone
 * gives every page a `Host`, the page gives back a `RunningPage`. Whatever crosses over is plain data, and the receiver
 * makes its own copy of it.
 */
import type { Device } from './device/types'
import type { Partners } from './partners/types'

/** Any record that survives being written as JSON. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Plain = Record<string, any>

/** In CSS pixels of the window. A missing or "auto" side reaches to the window's edge. */
export interface Rect {
  x?: number
  y?: number
  w?: number | 'auto'
  h?: number | 'auto'
  /** What stays free between its lower side and the window's edge, where it has no height of its own. */
  below?: number
}

interface PageOptions {
  name: string
  /** The page's path, such as `pelDogoodsVux/pelDosearchVux`. */
  page: string
  pageParam?: Plain
  background?: string
  /** Elastic scrolling. */
  bounces?: boolean
  /** Start anew when the name is open already. */
  reload?: boolean
  /** The page speaks for its window, as the content below a header does: its answers go to whoever opened that. */
  isContent?: boolean
}

export interface WindowOptions extends PageOptions {
  /** `from_bottom`, `none`, or from the right. */
  animation?: string | null
  /** Whether the back gesture closes the window; true when left out. */
  swipeBack?: boolean
  /** Whether the back key closes the window while no page listens for it; true when left out. */
  backKey?: boolean
}

export interface FrameOptions extends PageOptions {
  rect?: Rect
  /** Whatever has a higher one lies above it; 0 when left out. */
  level?: number
}

export interface FrameGroupOptions {
  name: string
  rect?: Rect
  frames: PageOptions[]
  index?: number
  /** So many neighbours of the shown frame start too; with 0 a frame starts when it is first shown. */
  preload?: number
  background?: string
}

/** What a popup or a picker tells the page that opened it. */
export interface Answer {
  name: string
  payload?: unknown
}

/** Gets the first answer of a page, or nothing once that is closed without one. */
export type AnswerListener = (answer?: Answer) => void

export interface GroupIndex {
  index: number
  name: string
}

export interface StatusBarStyle {
  /** `dark` text on a light page, or `light` text on a dark one. */
  style: 'dark' | 'light'
  color?: string
}

/** How a page wants the screen to be. */
export interface ScreenWish {
  /** Holds while the page's window is in front. */
  orientation?: 'portrait' | 'landscape'
  /** The screen doesn't go dark while the page is open. */
  keepOn?: boolean
}

export interface ToastOptions {
  msg: string
  duration?: number
  location?: 'top' | 'middle' | 'bottom'
}

/** A finger that comes down, in pixels. */
export interface Finger {
  x: number
  y: number
  isMouse?: boolean
  /** Whoever goes back several levels taps one arrow after the other. */
  isWayBack?: boolean
  /** Whether its tap can be meant for what lies there, as far as the page knows. */
  canBeMeant?: boolean
}

/** What the phone does for one page. Names without a window are looked up in the page's own window. */
export interface Host {
  device: Device
  partners: Partners

  openWin(options: WindowOptions, onAnswer?: AnswerListener): void
  /** Closes the page's own window, or the one of that name. */
  closeWin(name?: string): void
  /** Closes every window above the one of that name; nothing when it isn't open. */
  closeToWin(name: string): void
  windowNames(): string[]

  openFrame(options: FrameOptions, onAnswer?: AnswerListener): void
  /** Closes the page's own frame, or the one of that name. */
  closeFrame(name?: string): void
  /** The open frames of the page's own window, those in groups left out. */
  frameNames(): string[]
  setFrame(name: string, change: { rect?: Rect; hidden?: boolean }): void

  openFrameGroup(options: FrameGroupOptions, onIndex?: (shown: GroupIndex) => void): void
  closeFrameGroup(name: string): void
  setFrameGroup(name: string, change: { rect?: Rect; hidden?: boolean }): void
  setFrameGroupIndex(name: string, index: number, slide?: boolean): void

  /** Calls a function that the page of a window (frame '') or of a frame exposes. Window '' is the page's own. */
  execScript(window: string, frame: string, name: string, args: unknown[]): void
  /** Reaches every open page, the sender included. */
  sendEvent(name: string, payload?: unknown): void
  /** What such an event said last since the page's window was opened. */
  heard(name: string): unknown
  /** Reaches the page that opened this one, or its window if this is the content of one, and nobody else. */
  answer(name: string, payload?: unknown): void

  /** Starts the page anew with the parameters it had. */
  reload(): void
  /** Tells the phone on which kind of thing a finger lies. False when its tap can't be meant for that. */
  touch(thing: string, finger: Finger): boolean
  /** The finger was lifted. */
  lift(): void
  /** Something else lies under the finger now: nothing can be tapped there for a moment. */
  guard(): void
  /** The popup that this page is moves out: from now on taps are for what lies below it. */
  letThrough(): void
  setStatusBar(style: StatusBarStyle): void
  /** What isn't named stays as it was. */
  setScreen(wish: ScreenWish): void
  removeLaunchView(fade?: number): void
  /** The back key: closes what is on top, unless a page listens for it. */
  back(): void
  /** Ends the app without a question. */
  closeApp(): void
  restartApp(): void

  toast(options: ToastOptions): void
  alert(options: { title?: string; msg: string; button?: string }): Promise<void>
  /** The number of the button, counted from 0. */
  confirm(options: { title?: string; msg: string; buttons?: string[] }): Promise<number>
  /** The number of the button, counted from 0, or −1 for the cancel button. */
  actionSheet(options: { title?: string; buttons: string[]; cancel?: string }): Promise<number>
  showProgress(options?: { title?: string; text?: string; modal?: boolean }): void
  hideProgress(): void

  /** Asks the phone to take a sideways drag that the page has no use for. */
  dragStart(drag: { x: number; toRight: boolean }): boolean
  dragMove(distance: number): void
  dragEnd(distance: number, speed: number): void

  /** False once the user has closed the page. Until it has finished what it has begun, it goes on out of sight. */
  isOpen(): boolean
  /** What has to be finished when the page closes: until it has settled the page stays, and can tell others. */
  finish<Work extends Promise<unknown>>(work: Work): Work
  /** Who is logged in, as the phone has last heard; empty for a guest. */
  user(): string
  /** The same, or who it was last: a session may have ended in the midst of something. */
  lastUser(): string
  /**
   * Says who is logged in now. True when it is somebody else than before: the former user's windows close, and what these and
   * the tabs of the main one have begun ends with them. The page that says so may have been closed by the user.
   */
  handOver(user: string): boolean
  /** Closes all that is open above the main window, with what it has begun: anybody may sit down here. */
  clearAway(): void

  /** An uncaught failure: shown in development, fails a test, otherwise ignored. */
  reportFailure(failure: { message: string; stack?: string }): void
}

/** How a page starts. */
export interface PageStart {
  window: string
  /** Empty for the page of the window itself. */
  frame: string
  page: string
  pageParam: Plain
  bounces: boolean
  /** How far below the window's top edge it begins, in pixels; 0 when left out. */
  top?: number
}

/** What the phone sees of a running page. */
export interface RunningPage {
  /** Tells the page's listeners; true when there was one. */
  event(name: string, payload?: unknown): boolean
  /** Whether somebody in it would listen. */
  hears(name: string): boolean
  call(name: string, args: unknown[]): void
  answer(name: string, payload?: unknown): void
}

/** The document in which pages run puts this on its global object. */
export interface PageDocument {
  /** Loads a page's code ahead of time; false when it can't be fetched. */
  preparePage(page: string): Promise<boolean>
  /** Nothing comes when the page's code can't be fetched. */
  startPage(start: PageStart, host: Host): Promise<RunningPage | undefined>
}
