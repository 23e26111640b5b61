import { engine, next } from '@/engine/page'

/** Settles after so many milliseconds. */
export const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/**
 * For what is loaded and may not come though there is a connection: asks again by itself after two seconds, then after ever
 * more, and not for ever. When somebody else has asked, such as the user, it begins anew. Whoever loads it tells of each
 * answer whether it has come.
 *
 *     const tellOutcome = patiently(load)
 *     …
 *     tellOutcome(reply !== undefined)
 */
export function patiently(ask: () => unknown) {
  const first = 2000
  /** The pause that follows when nothing comes now: longer only after a try of its own. */
  let later = first
  let timer: ReturnType<typeof setTimeout> | undefined
  return (hasCome: boolean) => {
    clearTimeout(timer)
    const pause = later
    later = first
    if (hasCome || pause > 60_000) return
    timer = setTimeout(() => {
      // With a new connection all looks again anyway.
      if (engine.device.facts.connectionType === 'none') return
      later = pause * 2
      ask()
    }, pause)
  }
}

/** Lets people read what they have just been told, before something takes its place. */
export const reading = (ms = 1000) => wait(ms)

/** Runs something once the window that was opened lies over this one. What it takes away is missed by nobody then. */
export const whenCovered = (act: () => void) => void next('viewdisappear').then(act)

/** Settles once what has just been drawn is in sight. What users wait for begins then, and doesn't hold up what they see. */
export const painted = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve))
    // Pages out of sight have no frames.
    setTimeout(resolve, 1000)
  })

/** Settles once some of the page is on the screen. Other windows may cover it, and a tab may lie beside the one on show. */
export const seen = () =>
  new Promise<void>((resolve) => {
    const observer = new IntersectionObserver((entries) => {
      if (!entries.some(({ isIntersecting }) => isIntersecting)) return
      observer.disconnect()
      resolve()
    })
    observer.observe(document.documentElement)
  })

/**
 * Settles when what has just been drawn is in sight and the browser has nothing better to do, a second later at most. What
 * nobody waits for waits so, or a page would come later by it.
 */
export const idle = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => requestIdleCallback(() => resolve()))
    setTimeout(resolve, 1000)
  })
