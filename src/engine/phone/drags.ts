import type { PageView } from './page-view'
import type { Phone } from './phone'
import type { PhoneWindow } from './phone-window'
import { slide, slideTime } from './place'

/** A drag that begins this close to the left edge goes back, in pixels. */
const edge = 32

interface Drag {
  move(distance: number): void
  end(distance: number, speed: number): void
}

/** Sideways drags that pages pass on. They turn a frame group or, from the left edge, go back. */
export class Drags {
  #drag?: Drag

  constructor(readonly phone: Phone) {}

  /** False if the phone has no use for the drag. */
  start(page: PageView, { x, toRight }: { x: number; toRight: boolean }): boolean {
    const window = this.phone.windowOf(page)
    if (!window || window.orientation === 'landscape') return false
    const group = window.groupOf(page)
    const left = page.element.getBoundingClientRect().left - this.phone.screen.getBoundingClientRect().left
    const isBack = toRight && left + x < edge
    if (isBack && window !== this.phone.stack[0] && window.options.swipeBack !== false) {
      this.#drag = this.#isForBackKey(window) ? this.#dragAsBackKey() : this.#dragAway(window)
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

  move(distance: number) {
    this.#drag?.move(distance)
  }

  end(distance: number, speed: number) {
    this.phone.lift()
    this.#drag?.end(distance, speed)
    this.#drag = undefined
  }

  #isFarEnough = (distance: number, speed: number) => distance > this.phone.screen.clientWidth / 3 || speed > 0.4

  /** A page may listen for the back key, or another window may be about to cover this one. Then the window doesn't move. */
  #isForBackKey = (window: PhoneWindow) =>
    window !== this.phone.top || window.shownPages().some((page) => page.listensTo('keyback'))

  #dragAsBackKey = (): Drag => ({
    move() {},
    end: (distance, speed) => void (this.#isFarEnough(distance, speed) && this.phone.back()),
  })

  #dragAway(window: PhoneWindow): Drag {
    const below = this.phone.stack[this.phone.stack.indexOf(window) - 1]
    below.element.classList.add('seen')
    return {
      move: (distance) => (window.element.style.transform = `translateX(${Math.max(0, distance)}px)`),
      end: (distance, speed) => {
        if (this.#isFarEnough(distance, speed)) return this.phone.closeWindow(window)
        const from = window.element.style.transform
        window.element.style.transform = ''
        void slide(window.element, from, 'none', slideTime / 2).then(() => below.element.classList.remove('seen'))
      },
    }
  }
}
