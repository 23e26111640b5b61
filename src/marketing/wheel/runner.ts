import { ref } from 'vue'
import { wantsLessMotion, wait } from '@/core'

/** From this step on the light knows where it is to stop, and slows down. */
const slowFrom = 20
/** It runs on for so many steps at least. */
const leastSteps = 30

/** Milliseconds until the next step. The step onto the prize is the slowest. */
function pause(step: number, before: number, isLast: boolean): number {
  if (step < slowFrom) return Math.max(40, before - 10)
  if (step === slowFrom) return before
  return before + (step > leastSteps && isLast ? 110 : 20)
}

/** The light that runs round the prizes. */
export function useRunner(count: number) {
  /** The place that is lit; none before the first run. */
  const lit = ref(-1)
  const isRunning = ref(false)

  /** Runs until it rests on the place that was drawn. While nobody knows the place it keeps running. */
  async function runTo(draw: Promise<number | undefined>): Promise<number | undefined> {
    const drawn = { isKnown: false, place: undefined as number | undefined }
    const known = draw.then((place) => Object.assign(drawn, { isKnown: true, place }))
    if (wantsLessMotion()) {
      await known
      return drawn.place
    }

    let delay = 100
    for (let step = 1; ; step++) {
      lit.value = (lit.value + 1) % count
      if (step === slowFrom && !drawn.isKnown) step--
      if (step >= slowFrom && drawn.place === undefined) return undefined
      if (step > leastSteps && lit.value === drawn.place) return lit.value
      delay = pause(step, delay, (lit.value + 1) % count === drawn.place)
      await wait(delay)
    }
  }

  /** Gives the place where the light has come to rest. It goes out when nothing was drawn. */
  async function run(draw: Promise<number | undefined>): Promise<number | undefined> {
    isRunning.value = true
    const place = await runTo(draw)
    lit.value = place ?? -1
    isRunning.value = false
    return place
  }

  return { lit, isRunning, run }
}
