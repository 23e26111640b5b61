import { next } from './events'

/** How browsers say that they got no answer for some code, or for the styles that belong to it. */
export const isOutOfReach = (failure: unknown) =>
  /dynamically imported module|module script failed|preload CSS/.test(String(failure))

/**
 * Gets code that a page does without at first. What is out of reach comes once there is a connection.
 *
 *     const { Swiper } = await lateCode(() => import('./swiper'))
 */
export async function lateCode<T>(load: () => Promise<T>): Promise<T> {
  // There may be one before it is known that the code has got lost.
  const connected = next('online')
  try {
    return await load()
  } catch (failure) {
    if (!isOutOfReach(failure)) throw failure
  }
  await connected
  return lateCode(load)
}
