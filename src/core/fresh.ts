import { getCurrentScope, onScopeDispose } from 'vue'
import { engine, on, type Events } from '@/engine/page'
import { serverNow } from './clock'
import { isShownToday } from './daily'
import { patiently } from './wait'

type News = keyof Events

/** The server shows something else from now on, such as other earnings: to another user, to a guest, or at another level. */
export const userNews = ['loginSuccessEvent', 'loginOutSuccessEvent', 'upgradeSuccessful'] as const

/**
 * Calls `refresh` after these events, and when the user returns on another day, as soon as there is a connection.
 *
 *     whenOld(load, userNews)
 */
export function whenOld(refresh: () => unknown, news: readonly News[]) {
  let refreshedAt = serverNow()
  function refreshNow() {
    refreshedAt = serverNow()
    return refresh()
  }
  for (const name of news) on(name, refreshNow)
  for (const name of ['resume', 'viewappear', 'online'] as const)
    on(name, () => isShownToday(refreshedAt) || engine.device.facts.connectionType === 'none' || refreshNow())
}

/** For pages on what there is today: they start anew on the next day, and for a user who has just logged in. */
export const reloadWhenOld = () => whenOld(() => engine.reload(), ['loginSuccessEvent'])

const loads = new Set<() => unknown>()

/** Loads again what the page keeps fresh: the user has pulled it down. */
export const refreshAll = () => Promise.all(Array.from(loads, (load) => load()))

/**
 * Calls `load` again whenever the page may show something old. Returns a function that has to be told whether an answer has
 * come: without one, `load` is called again after a while (`patiently`).
 */
export function keepFresh(load: () => unknown) {
  whenOld(load, ['loginSuccessEvent', 'upgradeSuccessful', 'online', 'viewappear', 'unanswered', 'purchaseRefused'])
  loads.add(load)
  if (getCurrentScope()) onScopeDispose(() => void loads.delete(load))
  return patiently(load)
}
