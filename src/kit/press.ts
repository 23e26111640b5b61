/**
 * How long the user has to press an item to choose it, in milliseconds, and how far the finger may move meanwhile, in
 * pixels.
 */
const [holdTime, tolerance] = [500, 8]

interface Reactions<Item> {
  onHold: (item: Item) => void
  onTap?: (item: Item) => void
}

/**
 * Listeners that distinguish a long press on an item from a tap. If the finger moves, it is neither.
 *
 *     const press = usePress({ onHold: select, onTap: open })
 *
 *     <button v-for="film in films" v-on="press(film)">
 */
export function usePress<Item = void>({ onHold, onTap }: Reactions<Item>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { clientX: 0, clientY: 0 }
  let wasHeld = false
  const stop = () => clearTimeout(timer)

  return (item: Item) => ({
    pointerdown(event: PointerEvent) {
      stop()
      start = event
      wasHeld = false
      timer = setTimeout(() => {
        wasHeld = true
        onHold(item)
      }, holdTime)
    },
    pointermove(event: PointerEvent) {
      if (Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) > tolerance) stop()
    },
    pointerup: stop,
    pointercancel: stop,
    /** Suppresses the browser's menu for pictures. */
    contextmenu: (event: Event) => event.preventDefault(),
    click: () => !wasHeld && onTap?.(item),
  })
}
