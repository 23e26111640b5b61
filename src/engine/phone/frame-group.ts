import type { FrameGroupOptions, GroupIndex, Rect } from '../contract'
import type { PageView } from './page-view'
import { placeAt, slide } from './place'

/** The neighbours of the shown page start this many milliseconds after it. */
const headStart = 350

/** A row of pages that swipes sideways. */
export class FrameGroup {
  readonly element = document.createElement('div')
  readonly #track = document.createElement('div')
  readonly #cells: HTMLElement[]
  readonly #pages: (PageView | undefined)[] = []
  #index: number

  constructor(
    parent: HTMLElement,
    readonly options: FrameGroupOptions,
    readonly openPage: (cell: HTMLElement, frame: FrameGroupOptions['frames'][number]) => PageView,
    readonly onIndex: (shown: GroupIndex) => void,
  ) {
    this.#index = Math.min(Math.max(options.index ?? 0, 0), Math.max(options.frames.length - 1, 0))
    this.element.className = 'group'
    this.element.dataset.group = options.name
    this.element.style.background = options.background ?? ''
    this.#track.className = 'track'
    this.element.append(this.#track)
    parent.append(this.element)
    this.#cells = options.frames.map((_, i) => {
      const cell = document.createElement('div')
      cell.className = 'cell'
      cell.style.left = `${i * 100}%`
      this.#track.append(cell)
      return cell
    })
    placeAt(this.element, options.rect)
    this.#track.style.left = `${-this.#index * 100}%`
    this.#takeKeys()
    this.#startAround()
  }

  pages(): PageView[] {
    return this.#pages.filter((page) => page !== undefined)
  }

  get shown(): PageView | undefined {
    return this.#pages[this.#index]
  }

  place(rect: Rect) {
    placeAt(this.element, rect)
  }

  show(index: number, withSlide = true, speed = 0) {
    if (!this.#cells[index]) return
    const hasChanged = index !== this.#index
    const moved = new DOMMatrix(getComputedStyle(this.#track).transform).m41
    const from = moved + (index - this.#index) * this.element.clientWidth
    this.#index = index
    this.#takeKeys()
    this.#startAround()
    this.#track.getAnimations().forEach((motion) => motion.cancel())
    Object.assign(this.#track.style, { left: `${-index * 100}%`, transform: '' })
    const duration = Math.max(140, 280 - Math.abs(speed) * 60)
    if (withSlide) void slide(this.#track, `translateX(${from}px)`, 'none', duration)
    if (hasChanged) this.onIndex({ index, name: this.options.frames[index].name })
  }

  /** Whether there is another page in the direction of a drag. */
  canTurn(toRight: boolean): boolean {
    return this.#cells[this.#index + (toRight ? -1 : 1)] !== undefined
  }

  drag(distance: number) {
    const width = this.element.clientWidth
    const within = Math.max(-width, Math.min(width, distance))
    const isBeyondEnd = !this.#cells[this.#index - Math.sign(within)]
    this.#startPage(this.#index - Math.sign(within))
    this.#track.style.transform = `translateX(${isBeyondEnd ? within / 4 : within}px)`
  }

  release(distance: number, speed: number) {
    const isFarEnough = Math.abs(distance) > this.element.clientWidth / 3
    const isFlick = Math.abs(speed) > 0.3 && Math.sign(speed) === Math.sign(distance)
    const next = this.#index - (isFarEnough || isFlick ? Math.sign(distance) : 0)
    this.show(this.#cells[next] ? next : this.#index, true, speed)
  }

  /** Only the shown page can get the keyboard focus. */
  #takeKeys() {
    this.#cells.forEach((cell, i) => (cell.inert = i !== this.#index))
  }

  /** Starts the shown page, and later its neighbours. */
  #startAround() {
    this.#startPage(this.#index)
    const neighbours = this.options.preload ?? 0
    if (!neighbours) return
    const startNext = () => setTimeout(() => this.#startNeighbours(neighbours), headStart)
    void this.shown?.shown.then(startNext, startNext)
  }

  /** Starts one neighbour on each side whenever the browser is idle. */
  #startNeighbours(distance: number, from = 1) {
    if (from > distance || !this.element.isConnected) return
    this.#startPage(this.#index + from)
    this.#startPage(this.#index - from)
    requestIdleCallback(() => this.#startNeighbours(distance, from + 1), { timeout: 300 })
  }

  #startPage(index: number) {
    if (this.#cells[index]) this.#pages[index] ??= this.openPage(this.#cells[index], this.options.frames[index])
  }
}
