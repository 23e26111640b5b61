import { engine, on } from '@/engine/page'
import { serverNow } from './clock'
import { isShownToday } from './daily'

/** For pages on what there is today: they start anew on the next day, and for somebody who has just logged in. */
export function followToday() {
  const opened = serverNow()
  on('loginSuccessEvent', () => engine.reload())
  for (const comingBack of ['viewappear', 'resume'] as const)
    on(comingBack, () => isShownToday(opened) || engine.reload())
}

/**
 * For what others see otherwise and what is new each day, such as goods: looks again after a login and a logout, and once the
 * user is back in the app on another day and has a connection. `cameAt` tells when it came.
 */
export function followUserAndDay(cameAt: () => number, look: () => unknown) {
  for (const news of ['loginSuccessEvent', 'loginOutSuccessEvent'] as const) on(news, look)
  for (const news of ['resume', 'online'] as const)
    on(news, () => isShownToday(cameAt()) || engine.device.facts.connectionType === 'none' || look())
}
