import { engine } from './context'

/** After this many pixels it is decided whether a drag goes sideways. */
const decisionDistance = 8

/**
 * Passes sideways drags to the phone, which turns the frame group with this page, or drags the window away. The page
 * keeps vertical drags, and those on anything that scrolls sideways itself.
 */
export function passDragsToPhone() {
  let from: PointerEvent | undefined
  /** The start of a sideways drag, if the page has nothing that scrolls or moves with it. */
  let free: PointerEvent | undefined
  /** The phone moves with the drag. */
  let isTaken = false
  let strip: { element: Element; left: number } | undefined
  let last = { x: 0, time: 0, speed: 0 }

  const release = (event: PointerEvent) => {
    if (isTaken && from) {
      const isFlick = event.timeStamp - last.time <= 80
      // On `pointercancel` the browser or the system has taken over the finger, so the drag is undone.
      if (event.type === 'pointerup') engine.dragEnd(event.screenX - from.screenX, isFlick ? last.speed : 0)
      else engine.dragEnd(0, 0)
      swallowNextClick()
    }
    if (strip) swallowNextClick()
    from = free = strip = undefined
    isTaken = false
  }

  addEventListener('pointerdown', (event) => {
    // Two fingers zoom the page.
    if (!event.isPrimary && !isTaken && !strip) from = undefined
    if (!event.isPrimary || event.button !== 0) return
    from = event
  })
  addEventListener('pointermove', (event) => {
    if (!from || !event.isPrimary) return
    const dx = event.screenX - from.screenX
    if (strip) return void (strip.element.scrollLeft = strip.left - dx)
    if (!isTaken) {
      const dy = event.screenY - from.screenY
      if (Math.max(Math.abs(dx), Math.abs(dy)) < decisionDistance) return
      const isSideways = Math.abs(dx) > Math.abs(dy) * 1.2
      const element = isSideways && event.pointerType === 'mouse' && scrollerUnder(from.target, dx > 0)
      if (element) {
        document.documentElement.setPointerCapture(event.pointerId)
        return void (strip = { element, left: element.scrollLeft })
      }
      free = isSideways && !movesSideways(from.target, dx > 0) ? from : undefined
      isTaken = free !== undefined && !keepsDrags(from.target) && engine.dragStart({ x: from.clientX, toRight: dx > 0 })
      if (!isTaken) return void (from = undefined)
      document.documentElement.setPointerCapture(event.pointerId)
      last = { x: event.screenX, time: event.timeStamp, speed: 0 }
    }
    const passed = event.timeStamp - last.time
    if (passed > 0) last = { x: event.screenX, time: event.timeStamp, speed: (event.screenX - last.x) / passed }
    engine.dragMove(dx)
  })
  /** A drag that the phone hasn't taken may still turn up or down. Then the page scrolls. */
  const isSideways = ({ screenX, screenY }: Touch, { screenX: x, screenY: y }: PointerEvent) =>
    Math.abs(screenX - x) > Math.abs(screenY - y)
  // Otherwise the browser sees a fling, and treats the next tap as the one that stops it. On a strip that is at its end, it
  // would even take the drag for its own back gesture.
  addEventListener(
    'touchmove',
    (event) => free && (isTaken || isSideways(event.touches[0], free)) && event.preventDefault(),
    { passive: false },
  )
  addEventListener('pointerup', (event) => {
    release(event)
    engine.lift()
  })
  // Keys and screen readers press without a pointer.
  addEventListener('click', () => engine.lift(), { capture: true })
  addEventListener('pointercancel', release)
  // Otherwise some browsers drag pictures and links, and send no more pointer events.
  addEventListener('dragstart', (event) => event.preventDefault())
}

const canScroll = (element: Element, toRight: boolean) => {
  const rest = toRight ? element.scrollLeft : element.scrollWidth - element.clientWidth - element.scrollLeft
  return rest > 1 && element !== document.documentElement && /auto|scroll/.test(getComputedStyle(element).overflowX)
}

/** The element that a dragging mouse has to scroll. Fingers scroll by themselves. */
function scrollerUnder(target: EventTarget | null, toRight: boolean): Element | undefined {
  let element = target as Element | null
  while (element && !canScroll(element, toRight)) element = element.parentElement
  return element ?? undefined
}

/** Whether the phone has to leave drags that begin here to the page. */
const keepsDrags = (target: EventTarget | null) => (target as Element).closest('[data-drag]') !== null

/** Whether something under the finger scrolls in that direction. */
function movesSideways(target: EventTarget | null, toRight: boolean): boolean {
  for (let element = target as Element | null; element instanceof Element; element = element.parentElement) {
    if (element.matches('input[type=range], :read-write')) return true
    // At its last picture a carousel leaves the drag to the phone.
    if (element.matches('.swiper-horizontal')) return toRight || !element.hasAttribute('data-at-end')
    if (canScroll(element, toRight)) return true
  }
  return false
}

/** Without this, a drag that ends on a button would press it. The next press counts again. */
function swallowNextClick() {
  const stop = (event: Event) => {
    event.stopPropagation()
    event.preventDefault()
  }
  const end = () => removeEventListener('click', stop, { capture: true })
  addEventListener('click', stop, { capture: true, once: true })
  addEventListener('pointerdown', end, { capture: true, once: true })
  setTimeout(end, 50)
}
