import { next } from './events'

/** Whether a failure means that a script or its styles couldn't be loaded. */
export const hasNotLoaded = (failure: unknown) =>
  /dynamically imported module|module script failed|preload CSS/.test(String(failure))

/**
 * Loads code that a page doesn't need at once. Without a connection it waits for one and tries again.
 *
 *     const { Swiper } = await importWhenOnline(() => import('./swiper'))
 */
export async function importWhenOnline<T>(load: () => Promise<T>): Promise<T> {
  // Listen before loading: the phone may be online again before the failure is known.
  const connected = next('online')
  try {
    return await load()
  } catch (failure) {
    if (!hasNotLoaded(failure)) throw failure
  }
  await connected
  return importWhenOnline(load)
}
