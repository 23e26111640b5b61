import { seen } from './wait'

/**
 * Returns a function that loads a list again, once the user sees the page. One load runs at a time. If something changes
 * in the meantime, another one follows it.
 *
 * The argument of `load` tells whether rows may come, go and move: they may when the user has just returned, and not once
 * they have touched the page.
 */
export function refreshOneByOne(load: (mayMove: () => boolean) => Promise<void>) {
  let isRunning = false
  /** Something may have changed since the last load began. */
  let isOld = false
  let mayMove = false
  const touch = () => void (mayMove = false)

  return async (isReturn: boolean) => {
    isOld = true
    mayMove ||= isReturn
    if (isRunning) return
    isRunning = true
    addEventListener('pointerdown', touch, { capture: true })
    while (isOld) {
      const isNewInSight = await seen()
      mayMove ||= isNewInSight
      isOld = false
      await load(() => mayMove)
    }
    removeEventListener('pointerdown', touch, { capture: true })
    isRunning = mayMove = false
  }
}
