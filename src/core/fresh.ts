import { getCurrentScope, onScopeDispose, ref, watchEffect, type Ref } from 'vue'
import { engine, on, type Events } from '@/engine/page'
import { serverNow } from './clock'
import { isShownToday } from './daily'
import { stored } from './globals'
import { patiently, wait } from './wait'

type News = keyof Events

/** The server shows something else from now on, such as other earnings: to another user, to a guest, or at another level. */
export const userNews = ['loginSuccessEvent', 'loginOutSuccessEvent', 'upgradeSuccessful'] as const

/**
 * Calls `refresh` after these events, and when the user returns on another day, as soon as there is a connection. If it
 * resolves to `false`, the page is still old, and `refresh` is called again when the user returns the next time.
 *
 *     whenOld(load, userNews)
 */
export function whenOld(refresh: () => unknown, news: readonly News[]) {
  let last = { time: serverNow(), token: stored('token') }
  async function refreshNow() {
    const before = last
    const now = { time: serverNow(), token: stored('token') }
    last = now
    const isStillOld = (await refresh()) === false
    if (isStillOld && last === now) last = before
  }
  /**
   * The tabs of the main window open anew for another user. They have loaded everything by the time when they get the event
   * of the login.
   */
  const isKnown = (name: News) => name === 'loginSuccessEvent' && last.token !== '' && last.token === stored('token')
  for (const name of news) on(name, () => isKnown(name) || refreshNow())
  for (const name of ['resume', 'viewappear', 'online'] as const)
    on(name, () => isShownToday(last.time) || engine.device.facts.connectionType === 'none' || refreshNow())
}

/** For pages that show today's offers: starts the page anew on the next day, and after a login. */
export const reloadWhenOld = () => whenOld(() => engine.reload(), ['loginSuccessEvent'])

const loads = new Set<() => unknown>()

/** Loads again what the page keeps fresh: the user has pulled it down. */
export const refreshAll = () => Promise.all(Array.from(loads, (load) => load()))

/**
 * Calls `load` again whenever the page may show something old. Returns a function that has to be told whether an answer has
 * come: without one, `load` is called again after a while (`patiently`).
 */
export function keepFresh(load: () => unknown) {
  whenOld(load, [
    'loginSuccessEvent',
    'upgradeSuccessful',
    'online',
    'viewappear',
    'unanswered',
    'purchaseRefused',
    'messageArrived',
  ])
  loads.add(load)
  if (getCurrentScope()) onScopeDispose(() => void loads.delete(load))
  return patiently(load)
}

/** Milliseconds between an answer and the next call of `pollWhile`. */
const pollTime = 3000

/**
 * Calls `load` again and again while `isNeeded` is true and the page is in front. For changes without a message from the
 * server. Each call waits for the previous answer. Otherwise it would replace the previous call, and a slow server's answers
 * would never be used.
 */
export function pollWhile(isNeeded: Ref<boolean>, load: () => unknown) {
  const isInFront = ref(true)
  on('viewdisappear', () => (isInFront.value = false))
  on('viewappear', () => (isInFront.value = true))
  watchEffect(async (onCleanup) => {
    let isOver = !isNeeded.value || !isInFront.value
    onCleanup(() => (isOver = true))
    while (!isOver) {
      await wait(pollTime)
      if (!isOver) await load()
    }
  })
}
