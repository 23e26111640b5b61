import { engine, next } from '@/engine/page'

/** Resolves after `ms` milliseconds. */
export const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/**
 * Repeats a call that got no answer: after two seconds, then after twice as long each time, for about a minute. The
 * returned function has to be called with the outcome of every try. A try by the user starts the pauses from the
 * beginning.
 *
 *     const tellOutcome = patiently(load)
 *     …
 *     tellOutcome(reply !== undefined)
 */
export function patiently(ask: () => unknown) {
  const first = 2000
  /** The next pause. It is only longer after a try that was made here. */
  let later = first
  let timer: ReturnType<typeof setTimeout> | undefined
  return (hasCome: boolean) => {
    clearTimeout(timer)
    const pause = later
    later = first
    if (hasCome || pause > 60_000) return
    timer = setTimeout(() => {
      // With the next connection everything is loaded again anyway.
      if (engine.device.facts.connectionType === 'none') return
      later = pause * 2
      ask()
    }, pause)
  }
}

/** Gives the user time to read a message before the page changes. */
export const reading = (ms = 1000) => wait(ms)

/** Runs something once another window covers this one, so that the user doesn't see the change. */
export const whenCovered = (act: () => void) => void next('viewdisappear').then(act)

/**
 * Resolves when the latest changes of the page are on the screen. Work that the user waits for starts then, so that it
 * doesn't delay the drawing.
 */
export const painted = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve))
    // Pages that aren't on the screen get no animation frames.
    setTimeout(resolve, 1000)
  })

/**
 * Makes an observer that tells whether an element is on the screen. In a frame group, the page beside the one on show
 * touches the screen's edge: browsers call that intersecting, too.
 */
export const sightObserver = (tell: (isInSight: boolean) => void) =>
  new IntersectionObserver(
    (changes) => {
      const { isIntersecting, intersectionRatio } = changes.at(-1)!
      tell(isIntersecting && intersectionRatio !== 0)
    },
    // With the default of 0 the observer doesn't report when such an element comes into sight.
    { threshold: 0.0001 },
  )

/**
 * Resolves when a part of the page is on the screen. The page of a hidden tab waits until the user turns to it: then the
 * result is `true`.
 */
export const seen = () =>
  new Promise<boolean>((resolve) => {
    let hasWaited = false
    const observer = sightObserver((isInSight) => {
      if (!isInSight) return void (hasWaited = true)
      observer.disconnect()
      resolve(hasWaited)
    })
    observer.observe(document.documentElement)
  })

/**
 * Resolves when the page is drawn and the browser is idle, after a second at the latest. For work that the user doesn't
 * wait for, as it would delay the page.
 */
export const idle = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => requestIdleCallback(() => resolve()))
    setTimeout(resolve, 1000)
  })
