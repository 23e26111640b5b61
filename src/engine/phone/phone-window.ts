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

/** Takes a group or a window off the screen, and away as soon as its pages have finished. */
async function clear(layer: FrameGroup | PhoneWindow) {
  layer.element.classList.add('closed')
  await Promise.all(layer.pages().map((page) => page.close()))
  layer.element.remove()
}

/** Nobody opens so many in one window. */
const mostFrames = 1_000_000

const layerOf = ({ element }: PageView) => Number((element.closest<HTMLElement>('.group') ?? element).style.zIndex)

/** A full-size layer with one page in it, and the frames and groups that lie over that page. */
export class PhoneWindow {
  readonly element = document.createElement('div')
  readonly page: PageView
  readonly frames = new Map<string, PageView>()
  readonly groups = new Map<string, FrameGroup>()
  /** What was told last under each name: a frame may start after that. */
  readonly heard = new Map<string, unknown>()
  /** Settles when the window has come in and covers those below it, or won't any more. */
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

  /** Whether this is what somebody wants to see who opens a window of this name. */
  shows({ page, pageParam = {} }: WindowOptions): boolean {
    return page === this.options.page && isSame(pageParam, this.options.pageParam ?? {})
  }

  /** What the page furthest in front asked for; a popup that closes gives the bar back. */
  get statusBar(): StatusBarStyle {
    return this.shownPages().findLast((page) => page.statusBar)?.statusBar ?? { style: 'dark' }
  }

  get orientation() {
    return this.shownPages().findLast((page) => page.screen.orientation)?.screen.orientation
  }

  /** The pages in sight, the one in front last. */
  shownPages(): PageView[] {
    return this.pages()
      .filter((page) => !page.element.closest('[hidden]') && (this.groupOf(page)?.shown ?? page) === page)
      .sort((a, b) => layerOf(a) - layerOf(b))
  }

  /** Every page in the window, in sight or not. */
  pages(): PageView[] {
    return [this.page, ...[...this.groups.values()].flatMap((group) => group.pages()), ...this.frames.values()]
  }

  /** The page of a frame, in a group or not; '' is the window's own. */
  find(frame: string): PageView | undefined {
    if (!frame) return this.page
    return this.frames.get(frame) ?? this.pages().find((page) => page.start.frame === frame)
  }

  groupOf(page: PageView): FrameGroup | undefined {
    return [...this.groups.values()].find((group) => group.pages().includes(page))
  }

  /** A frame of the same name gives way as soon as the new one is drawn. Fails when there is no such page. */
  openFrame(options: FrameOptions, opener?: PageView): Promise<void> {
    const old = this.frames.get(options.name)
    const page = this.#open(this.element, options, options.name, opener, options.rect)
    this.frames.set(options.name, page)
    placeAt(page.element, options.rect)
    this.#bringToFront(page.element, options.level)
    page.element.style.pointerEvents = 'none'
    page.shown.then(
      () => {
        page.element.style.pointerEvents = ''
        void old?.close()
      },
      () => this.closeFrame(options.name),
    )
    return page.shown
  }

  /** True when there was one. */
  closeFrame(name: string) {
    void this.frames.get(name)?.close()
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
    if (group) void clear(group)
    this.groups.delete(name)
  }

  /** Of each level, what opened last lies in front. */
  #bringToFront(element: HTMLElement, level = 0) {
    element.style.zIndex = String(level * mostFrames + ++this.#front)
  }

  close() {
    void clear(this)
  }

  #open(parent: HTMLElement, options: Omit<FrameOptions, 'rect'>, frame: string, opener?: PageView, rect?: Rect) {
    const { page, pageParam = {}, bounces = false } = options
    const start = { window: this.name, frame, page, pageParam, bounces, top: rect?.y }
    const view = new PageView(this.documents, parent, start, opener, this.hostFor)
    if (options.isContent) view.speaksFor = this.page
    // Popups cover the whole window, and without them there is still something to see.
    view.isPart = parent !== this.element || Boolean(rect?.y || Number(rect?.h))
    // A window has its own, which shows before its page does.
    if (frame) view.element.style.background = options.background ?? ''
    return view
  }
}
