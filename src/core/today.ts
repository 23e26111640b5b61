import { engine, on } from '@/engine/page'
import { serverNow } from './clock'
import { isShownToday } from './daily'

/**
 * For pages on what there is today: they start anew on the next day, for somebody who has just logged in, and with
 * the connection that was missing when nothing `isKnown` yet.
 */
export function followToday(isKnown: () => boolean) {
  const opened = serverNow()
  on('loginSuccessEvent', () => engine.reload())
  on('online', () => isKnown() || engine.reload())
  for (const comingBack of ['viewappear', 'resume'] as const)
    on(comingBack, () => isShownToday(opened) || engine.reload())
}
