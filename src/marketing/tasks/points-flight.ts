import { onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { wantsLessMotion } from '@/core'
import { on } from '@/engine/page'

const returnTime = 300

/** Whether this window is in front. After another window was closed, this becomes true when its animation has ended. */
export function useInFront(): Readonly<Ref<boolean>> {
  const isInFront = ref(true)
  let timer: ReturnType<typeof setTimeout> | undefined
  const setLater = (value: boolean, delay: number) => {
    clearTimeout(timer)
    timer = setTimeout(() => (isInFront.value = value), delay)
  }
  on('viewdisappear', () => setLater(false, 0))
  on('viewappear', () => setLater(true, returnTime))
  return isInFront
}

/**
 * A copy of `value` that only changes while `isSeen()`. Other changes are shown when the user comes back, so that they
 * see them.
 */
export function changeWhileSeen<T>(value: () => T, isSeen: () => boolean): Readonly<Ref<T>> {
  const shown = shallowRef(value())
  watch([value, isSeen], () => {
    if (isSeen()) shown.value = value()
  })
  return shown
}

const coinCount = 9
const flightTime = 750
const gap = 45

const middleOf = ({ x, y, width, height }: DOMRect) => ({ x: x + width / 2, y: y + height / 2 })

/** Coins jump up at `from` and fly to `to`. Resolves when the first one has arrived. */
export async function flyCoins(from: DOMRect, to: DOMRect) {
  if (wantsLessMotion()) return
  const start = middleOf(from)
  const end = middleOf(to)
  const flights = Array.from({ length: coinCount }, (_, index) => {
    const coin = Object.assign(new Image(), { src: '/image/art/coin.webp', alt: '' })
    coin.style.cssText = `position: fixed; z-index: 999; top: -12px; left: -12px; width: 24px; pointer-events: none`
    document.body.append(coin)
    const angle = (index / coinCount) * 2 * Math.PI
    const at = (x: number, y: number, scale: number) => `translate(${x}px, ${y}px) scale(${scale})`
    const spring = at(start.x + Math.cos(angle) * 46, start.y + Math.sin(angle) * 34 - 14, 1)
    const motion = coin.animate(
      [
        { transform: at(start.x, start.y, 0.2), opacity: 0, easing: 'cubic-bezier(0.2, 0.9, 0.4, 1)' },
        { transform: spring, opacity: 1, offset: 0.35, easing: 'cubic-bezier(0.6, 0, 0.7, 0.6)' },
        { transform: at(end.x, end.y, 0.6), opacity: 1 },
      ],
      { duration: flightTime, delay: index * gap, fill: 'backwards' },
    )
    return motion.finished.then(() => coin.remove())
  })
  await flights[0]
}

const countTime = 700

/** A number that counts up or down to its new value. */
export function useRunningNumber(first?: number) {
  const shown = ref(first)
  let frame = 0
  onScopeDispose(() => cancelAnimationFrame(frame))

  function runTo(target: number) {
    cancelAnimationFrame(frame)
    const from = shown.value
    if (from === undefined || wantsLessMotion()) return void (shown.value = target)
    const start = performance.now()
    const step = (now: number) => {
      const part = Math.min(1, (now - start) / countTime)
      shown.value = Math.round(from + (target - from) * (1 - (1 - part) ** 3))
      if (part < 1) frame = requestAnimationFrame(step)
    }
    frame = requestAnimationFrame(step)
  }

  return { shown, runTo }
}
