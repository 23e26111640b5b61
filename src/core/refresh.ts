import { getCurrentScope, onScopeDispose } from 'vue'
import { on } from '@/engine/page'
import { isInFront } from './open'
import { patiently, seen } from './wait'

/**
 * Returns a function that loads a list again, once the user sees the page. One load runs at a time. If something changes
 * in the meantime, another one follows it.
 *
 * `load` resolves to `false` if no answer came. Then it is called again after a while, and with the next connection. Its
 * argument tells whether rows may come, go and move: they may when the user has just returned, and not once they have
 * touched the page.
 */
export function refreshOneByOne(load: (mayMove: () => boolean) => Promise<boolean>) {
  let isRunning = false
  /** Something may have changed since the last load began. */
  let isOld = false
  let mayMove = false
  const touch = () => void (mayMove = false)
  addEventListener('pointerdown', touch, { capture: true })
  if (getCurrentScope()) onScopeDispose(() => removeEventListener('pointerdown', touch, { capture: true }))

  // A covered page is refreshed when the user returns.
  const tryAgain = () => isOld && isInFront() && refresh(false)
  const tellOutcome = patiently(tryAgain)
  on('online', () => void tryAgain())

  async function refresh(isReturn: boolean) {
    isOld = true
    mayMove ||= isReturn
    if (isRunning) return
    isRunning = true
    let hasCome = true
    while (isOld && hasCome) {
      const isNewInSight = await seen()
      mayMove ||= isNewInSight
      isOld = false
      hasCome = await load(() => mayMove)
    }
    isRunning = false
    isOld = !hasCome
    mayMove &&= isOld
    tellOutcome(hasCome)
  }
  return refresh
}
