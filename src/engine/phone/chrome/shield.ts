/** Of two quick taps the second comes within so many milliseconds. */
const doubleTap = 750

/** A flick goes on by what the finger would have done in so many milliseconds. */
const fling = 400

/** Lies for a moment where the finger was last, as something else has come there. It takes taps, and no drags. */
export function createShield(layer: HTMLElement) {
  const shield = document.createElement('i')
  shield.className = 'shield'
  layer.append(shield)
  letScroll(shield)

  let finger = { x: -99, y: -99 }
  let guarding: Animation | undefined
  const follow = ({ x, y }: typeof finger) => void (finger = { x, y })
  layer.addEventListener('pointerdown', follow)

  return {
    /** Whoever has tapped something else meanwhile means what they tap next. */
    touch(at: typeof finger) {
      follow(at)
      guarding?.cancel()
    },

    guard(isTurned = false) {
      const { left, top } = layer.getBoundingClientRect()
      const there = {
        visibility: 'visible',
        left: `${finger.x - left}px`,
        top: `${finger.y - top}px`,
        scale: isTurned ? 99 : 1,
      }
      guarding?.cancel()
      guarding = shield.animate([there, there], doubleTap)
    },
  }
}

/** Whoever opens something and scrolls it at once has the finger still there: the page below follows it. */
function letScroll(shield: HTMLElement) {
  let page: Window | null | undefined
  let last = { y: 0, time: 0, speed: 0 }

  shield.addEventListener(
    'touchstart',
    (event) => {
      // Otherwise the browser sees a tap of two documents, and what was tapped first keeps looking pressed.
      event.preventDefault()
      const { clientX, clientY } = event.touches[0]
      const below = document.elementsFromPoint(clientX, clientY).find((element) => element instanceof HTMLIFrameElement)
      page = below?.contentWindow
      last = { y: clientY, time: event.timeStamp, speed: 0 }
    },
    { passive: false },
  )
  shield.addEventListener('touchmove', ({ touches: [{ clientY: y }], timeStamp: time }) => {
    page?.scrollBy(0, last.y - y)
    last = { y, time, speed: (last.y - y) / Math.max(1, time - last.time) }
  })
  shield.addEventListener('touchend', () => page?.scrollBy({ top: last.speed * fling, behavior: 'smooth' }))
}
