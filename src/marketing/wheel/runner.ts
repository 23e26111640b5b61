import { ref } from 'vue'
import { wantsLessMotion, wait } from '@/core'

/** The light is fast until this step. It slows down after it, as soon as the draw is known. */
const slowFrom = 20
/** The light makes more steps than this before it stops. */
const leastSteps = 30

/** The time until the next step, in milliseconds. The step onto the drawn prize takes longest. */
function pause(step: number, before: number, isLast: boolean): number {
  if (step < slowFrom) return Math.max(40, before - 10)
  if (step === slowFrom) return before
  return before + (step > leastSteps && isLast ? 110 : 20)
}

/** A light that runs around the prizes and stops at the one that was drawn. */
export function useRunner(count: number) {
  /** The index of the prize that is lit. It is -1 before the first run, and after a draw that failed. */
  const litIndex = ref(-1)
  const isRunning = ref(false)

  /**
   * Moves the light until it reaches the drawn prize, and resolves to the prize's index. While the draw isn't known,
   * the light keeps running. If the draw fails, the result is `undefined`.
   */
  async function runTo(draw: Promise<number | undefined>): Promise<number | undefined> {
    const drawn = { isKnown: false, index: undefined as number | undefined }
    const known = draw.then((index) => Object.assign(drawn, { isKnown: true, index }))
    if (wantsLessMotion()) {
      await known
      return drawn.index
    }

    let delay = 100
    for (let step = 1; ; step++) {
      litIndex.value = (litIndex.value + 1) % count
      if (step === slowFrom && !drawn.isKnown) step--
      if (step >= slowFrom && drawn.index === undefined) return undefined
      if (step > leastSteps && litIndex.value === drawn.index) return litIndex.value
      delay = pause(step, delay, (litIndex.value + 1) % count === drawn.index)
      await wait(delay)
    }
  }

  /**
   * Runs the light for a draw, and resolves to the index of the drawn prize. If the draw fails, the light goes out, and
   * the result is `undefined`.
   */
  async function run(draw: Promise<number | undefined>): Promise<number | undefined> {
    isRunning.value = true
    const index = await runTo(draw)
    litIndex.value = index ?? -1
    isRunning.value = false
    return index
  }

  return { litIndex, isRunning, run }
}
