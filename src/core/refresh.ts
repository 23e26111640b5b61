import { getCurrentScope, onScopeDispose } from 'vue'
import { on } from '@/engine/page'
import { isInFront } from './open'
import type { ServerReply } from './request'
import { readPage } from './rows'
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

/**
 * Loads pages from the first one on, until there are as many rows as `wanted`. Resolves to `undefined` when `ask` does.
 */
export async function loadRows<T>(
  wanted: number,
  list: { path: string; pageSize: number },
  ask: (page: number, before: T[]) => Promise<ServerReply | undefined>,
) {
  const rows: T[] = []
  let first: ServerReply | undefined
  let last = { rows, page: 0, hasmore: true }
  do {
    const reply = await ask(last.page + 1, rows)
    if (!reply) return
    first ??= reply
    last = readPage(reply, last.page + 1, rows, list)
    rows.push(...last.rows)
  } while (last.hasmore && last.rows.length && rows.length < wanted)
  return { ...last, rows, first }
}
