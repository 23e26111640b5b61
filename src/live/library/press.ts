/** How long a finger rests on something to choose it, and how far it may tremble meanwhile, in pixels. */
const [rest, tremble] = [500, 8]

/**
 * Tells a finger that rests on one of several things from one that taps it. One that moves on does neither.
 *
 *     const press = usePress({ rests: select, taps: open })
 *
 *     <button v-for="film in films" v-on="press(film)">
 */
export function usePress<Item>({ rests, taps }: Record<'rests' | 'taps', (item: Item) => void>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let from: PointerEvent
  let hasRested = false
  const stop = () => clearTimeout(timer)

  return (item: Item) => ({
    pointerdown(event: PointerEvent) {
      stop()
      from = event
      hasRested = false
      timer = setTimeout(() => {
        hasRested = true
        rests(item)
      }, rest)
    },
    pointermove(event: PointerEvent) {
      if (Math.hypot(event.clientX - from.clientX, event.clientY - from.clientY) > tremble) stop()
    },
    pointerup: stop,
    pointercancel: stop,
    /** The browser's own menu for pictures. */
    contextmenu: (event: Event) => event.preventDefault(),
    click: () => !hasRested && taps(item),
  })
}
