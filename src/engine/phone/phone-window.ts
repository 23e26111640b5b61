import type {
  FrameGroupOptions,
  FrameOptions,
  GroupIndex,
  Host,
  Rect,
  StatusBarStyle,
  WindowOptions,
} from '../contract'
import { isSame } from '../plain'
import type { Documents } from './documents'
import { FrameGroup } from './frame-group'
import { PageView } from './page-view'
import { placeAt } from './place'

type HostFor = (page: PageView) => Host

/** Hides a group or a window, and removes it when its pages have finished their work. */
async function removeWhenFinished(layer: FrameGroup | PhoneWindow) {
  layer.element.classList.add('closed')
  await Promise.all(layer.pages().map((page) => page.close()))
  layer.element.remove()
}

/** More than the number of frames that a window ever opens. */
const mostFrames = 1_000_000

const layerOf = ({ element }: PageView) => Number((element.closest<HTMLElement>('.group') ?? element).style.zIndex)

/** A window: its page, and the frames and frame groups above that page. */
export class PhoneWindow {
  readonly element = document.createElement('div')
  readonly page: PageView
  readonly frames = new Map<string, PageView>()
  readonly groups = new Map<string, FrameGroup>()
  /** The latest payload of each event. A frame may start after the event. */
  readonly lastNews = new Map<string, unknown>()
  /** Settles when the window has slid in, or was closed before. */
  arrival?: Promise<void>
  readonly openedAt = performance.now()
  #front = 1

  constructor(
    parent: HTMLElement,
    readonly options: WindowOptions,
    readonly documents: Documents,
    readonly hostFor: HostFor,
    opener?: PageView,
  ) {
    this.element.className = 'window'
    this.element.dataset.name = options.name
    this.element.style.setProperty('--background', options.background ?? '')
    parent.append(this.element)
    this.page = this.#open(this.element, options, '', opener)
  }

  get name() {
    return this.options.name
  }

  /** Whether the window already shows what these options ask for. */
  shows({ page, pageParam = {} }: WindowOptions): boolean {
    return page === this.options.page && isSame(pageParam, this.options.pageParam ?? {})
  }

  /** The style that the frontmost page has set. When a popup closes, the style of the page below it applies again. */
  get statusBar(): StatusBarStyle {
    return this.shownPages().findLast((page) => page.statusBar)?.statusBar ?? { style: 'dark' }
  }

  get orientation() {
    return this.shownPages().findLast((page) => page.screen.orientation)?.screen.orientation
  }

  /** The visible pages, the frontmost one last. */
  shownPages(): PageView[] {
    return this.pages()
      .filter((page) => !page.element.closest('[hidden]') && (this.groupOf(page)?.shown ?? page) === page)
      .sort((a, b) => layerOf(a) - layerOf(b))
  }

  /** All pages of the window, visible or not. */
  pages(): PageView[] {
    return [this.page, ...[...this.groups.values()].flatMap((group) => group.pages()), ...this.frames.values()]
  }

  /** The page of a frame, also of one in a group. '' is the window's own page. */
  find(frame: string): PageView | undefined {
    if (!frame) return this.page
    return this.frames.get(frame) ?? this.pages().find((page) => page.start.frame === frame)
  }

  groupOf(page: PageView): FrameGroup | undefined {
    return [...this.groups.values()].find((group) => group.pages().includes(page))
  }

  /**
   * Opens a frame. A frame of the same name closes when the new one is drawn or has failed. Fails if the page doesn't
   * exist or can't be loaded.
   */
  openFrame(options: FrameOptions, opener?: PageView): Promise<void> {
    const old = this.frames.get(options.name)
    const page = this.#open(this.element, options, options.name, opener, options.rect)
    this.frames.set(options.name, page)
    placeAt(page.element, options.rect)
    this.#bringToFront(page.element, options.level)
    page.element.style.pointerEvents = 'none'
    const isReplaced = () => this.frames.get(options.name) !== page
    page.shown
      .then(
        () => (page.element.style.pointerEvents = ''),
        () => isReplaced() || this.closeFrame(options.name),
      )
      .then(() => old && this.#keepUntil(old.close()))
    return page.shown
  }

  /** True if the frame was open. */
  closeFrame(name: string) {
    const frame = this.frames.get(name)
    if (frame) this.#keepUntil(frame.close())
    return this.frames.delete(name)
  }

  openGroup(options: FrameGroupOptions, onIndex: (shown: GroupIndex) => void, opener?: PageView) {
    this.closeGroup(options.name)
    const group = new FrameGroup(
      this.element,
      options,
      (cell, frame) => this.#open(cell, frame, frame.name, opener, options.rect),
      onIndex,
    )
    this.groups.set(options.name, group)
    this.#bringToFront(group.element)
  }

  closeGroup(name: string) {
    const group = this.groups.get(name)
    if (group) this.#keepUntil(removeWhenFinished(group))
    this.groups.delete(name)
  }

  /** If the window closes, too, it stays in the document until the frame or group in it has finished its work. */
  #keepUntil(isFinished: Promise<void>) {
    void this.page.finish(isFinished)
  }

  /** Within a level, the frame that opened last lies in front. */
  #bringToFront(element: HTMLElement, level = 0) {
    element.style.zIndex = String(level * mostFrames + ++this.#front)
  }

  close() {
    void removeWhenFinished(this)
  }

  #open(parent: HTMLElement, options: Omit<FrameOptions, 'rect'>, frame: string, opener?: PageView, rect?: Rect) {
    const { page, pageParam = {}, bounces = false } = options
    const title = options.title || this.page?.element.getAttribute('aria-label') || document.title
    const start = { window: this.name, frame, page, pageParam, title, bounces, top: rect?.y }
    const view = new PageView(this.documents, parent, start, opener, this.hostFor)
    if (options.isContent) view.contentOf = this.page
    // Content belongs to its window, and so does a frame that has its own place there. Everything else is a popup.
    view.canWait = Boolean(options.isContent || parent !== this.element || rect?.y || Number(rect?.h))
    // The window itself has a background, which is visible before its page is.
    if (frame) view.element.style.background = options.background ?? ''
    return view
  }
}
