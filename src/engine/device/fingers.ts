interface Handlers {
  move(x: number, y: number): void
  /** Zoom by `factor` around a point, which is given in pixels from the middle of the element. */
  zoom(factor: number, x: number, y: number): void
}

/** Reports how one finger drags an element, or how two fingers zoom it. A mouse zooms with its wheel. */
export function followFingers(element: HTMLElement, { move, zoom }: Handlers) {
  const fingers = new Map<number, { x: number; y: number }>()
  const spread = () => {
    const [a, b] = [...fingers.values()]
    return Math.hypot(a.x - b.x, a.y - b.y)
  }
  function zoomAround(factor: number, points: { x: number; y: number }[]) {
    const { left, top, width, height } = element.getBoundingClientRect()
    const middle = (axis: 'x' | 'y') => points.reduce((sum, point) => sum + point[axis], 0) / points.length
    zoom(factor, middle('x') - left - width / 2, middle('y') - top - height / 2)
  }
  const lift = ({ pointerId }: PointerEvent) => fingers.delete(pointerId)

  element.style.touchAction = 'none'
  // The page doesn't pass sideways drags on this element to the phone (see `page/gestures.ts`).
  element.dataset.drag = ''
  element.addEventListener('pointerdown', ({ pointerId, clientX, clientY }) => {
    fingers.set(pointerId, { x: clientX, y: clientY })
    element.setPointerCapture(pointerId)
  })
  element.addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    const last = fingers.get(pointerId)
    if (!last) return
    const before = fingers.size === 2 ? spread() : 0
    fingers.set(pointerId, { x: clientX, y: clientY })
    if (before) zoomAround(spread() / before, [...fingers.values()])
    else if (fingers.size === 1) move(clientX - last.x, clientY - last.y)
  })
  // Otherwise the browser sees a fling, and treats the next tap as the one that stops it.
  element.addEventListener('touchmove', (event) => event.preventDefault(), { passive: false })
  element.addEventListener('pointerup', lift)
  element.addEventListener('pointercancel', lift)
  element.addEventListener('wheel', (event) => {
    event.preventDefault()
    zoomAround(Math.exp(-event.deltaY / 500), [event])
  })
}
