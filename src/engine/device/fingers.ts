interface Handlers {
  move(x: number, y: number): void
  /** By that factor. */
  zoom(factor: number): void
}

/** Tells how a finger drags an element, or how two of them spread on it. A mouse has its wheel for that. */
export function followFingers(element: HTMLElement, { move, zoom }: Handlers) {
  const fingers = new Map<number, { x: number; y: number }>()
  const spread = () => {
    const [a, b] = [...fingers.values()]
    return Math.hypot(a.x - b.x, a.y - b.y)
  }
  const lift = ({ pointerId }: PointerEvent) => fingers.delete(pointerId)

  element.style.touchAction = 'none'
  // Sideways drags are none of the phone's here.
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
    if (before) zoom(spread() / before)
    else if (fingers.size === 1) move(clientX - last.x, clientY - last.y)
  })
  element.addEventListener('pointerup', lift)
  element.addEventListener('pointercancel', lift)
  element.addEventListener('wheel', (event) => {
    event.preventDefault()
    zoom(Math.exp(-event.deltaY / 500))
  })
}
