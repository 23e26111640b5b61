/** Settles after so many milliseconds. */
export const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/**
 * Settles when what has just been drawn is in sight and the browser has nothing better to do, a second later at most. What
 * nobody waits for waits so, or a page would come later by it.
 */
export const idle = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => requestIdleCallback(() => resolve()))
    setTimeout(resolve, 1000)
  })
